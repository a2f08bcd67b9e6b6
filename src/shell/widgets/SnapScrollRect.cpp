#include "shell/widgets/SnapScrollRect.hpp"

#include "engine/core/FrameClock.hpp"

#include <algorithm>
#include <cmath>

void SnapScrollRect::Awake() {
    const std::vector<InfiniteScroll*> found = GetGameObject().GetInChildren<InfiniteScroll>(true);
    if (found.empty())
        throw std::runtime_error("a snapping scroll view without a row: " + GetGameObject().Name());
    infinityScroll = found.front();
}

void SnapScrollRect::Update() {
    renda = std::max(renda - Clock().DeltaTime(), 0.0f);
    for (const Maybe<ButtonExpansion>& button : {infinityScroll->leftButton, infinityScroll->rightButton})
        if (button)
            button->SetEnabled(MayMove());
}

void SnapScrollRect::LateUpdate() {
    constexpr float SLOW = 400; // units a second
    ScrollRect::LateUpdate();
    if (IsDragging() || !isMove)
        return;
    if (!isSettling && std::hypot(Velocity().x, Velocity().y) <= SLOW) {
        StopMovement();
        isSettling = true;
        const float pitch = infinityScroll->ItemScale();
        target = std::nearbyint(infinityScroll->AnchoredPosition() / pitch) * pitch;
    }
    if (isSettling)
        Snap(Clock().UnscaledDeltaTime());
}

void SnapScrollRect::Snap(float seconds) {
    constexpr float POWER = 16, REST = 0.5f;
    const float way = target - infinityScroll->AnchoredPosition();
    const bool isHome = std::abs(way) < REST;
    infinityScroll->SetAnchoredPosition(target - (isHome ? 0 : way * std::exp(-POWER * seconds)));
    if (!isHome)
        return;
    isMove = isSettling = false;
    endScrollEvent();
}

bool SnapScrollRect::MayMove() const {
    return !IsDragging() && !isMove && renda <= 0;
}

void SnapScrollRect::MoveBy(int items) {
    Move(static_cast<float>(items) * infinityScroll->ItemScale());
}

void SnapScrollRect::Move(float difference, bool isSwitchTab) {
    constexpr float PAUSE = 0.5f;
    const float pitch = infinityScroll->ItemScale();
    if (!MayMove() || std::abs(difference) < pitch / 2)
        return;
    renda = PAUSE;
    target = std::nearbyint((infinityScroll->AnchoredPosition() + difference) / pitch) * pitch;
    isMove = isSettling = true;
    if (isSwitchTab)
        infinityScroll->SetAnchoredPosition(target);
}

void SnapScrollRect::SetIndex(int index) {
    infinityScroll->SetAnchoredPosition(-infinityScroll->ItemScale() * static_cast<float>(index));
}

void SnapScrollRect::Initialized() {
    StopMovement();
    isMove = isSettling = false;
    renda = 0;
    infinityScroll->SetAnchoredPosition(0);
}

void SnapScrollRect::OnBeginDrag(const PointerEvent& event) {
    isMove = true;
    isSettling = false;
    ScrollRect::OnBeginDrag(event);
}
