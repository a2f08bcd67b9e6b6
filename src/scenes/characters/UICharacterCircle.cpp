#include "scenes/characters/UICharacterCircle.hpp"

#include <algorithm>

void UICharacterCircle::Start() {
    scrollRect = TargetContext->GetInParent<FixedScrollRect>();
    Turn();
}

void UICharacterCircle::LateUpdate() {
    if (scrollRect->IsMoving())
        Turn();
}

void UICharacterCircle::Reset() {
    scrollRect->SetEnabled(false); // ends what moves it
    scrollRect->SetEnabled(true);
    Turn();
}

void UICharacterCircle::Turn() {
    const float way = scrollRect->GetTransform().Size().x / 2 + TargetContext->GetTransform().LocalPosition().x;
    TargetCircle->GetTransform().localRotation = Quaternion::Euler({0, MaxAngle * way / EndPosition, 0});
    for (std::size_t i = 0; i < std::min(Characters.size(), Positions.size()); i++)
        Characters[i]->GetTransform().SetPosition(Positions[i]->GetTransform().Position());
}
