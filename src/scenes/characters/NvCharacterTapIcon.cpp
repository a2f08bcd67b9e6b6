#include "scenes/characters/NvCharacterTapIcon.hpp"

void NvCharacterTapIcon::MadeUp() {
    for (const Ref<Component>& part :
         {Ref<Component>(CharacterIcon), Ref<Component>(SelectFileter), Ref<Component>(SelectIcon)})
        part->GetGameObject().SetParent(Button->GetGameObject());
}

void NvCharacterTapIcon::Setting(std::int32_t id, bool isUser) {
    CharacterIcon->Setting(id, isUser);
    SetupPartyIcon(false);
    id == -1 ? Button->Disable(true) : Button->Active();
}

void NvCharacterTapIcon::Setting(const story_character_master& storyCharacter, bool isStray) {
    CharacterIcon->Setting(storyCharacter, isStray);
    SetupPartyIcon(false);
}

void NvCharacterTapIcon::SetupPartyIcon(bool isActive) {
    SelectIcon->alpha = isActive ? 1 : 0;
    SelectFileter->SetEnabled(isActive);
}

void NvCharacterTapIcon::Flick(Callback left, Callback right) {
    if (left)
        Button->AddOnLeftFlickEvent(std::move(left));
    if (right)
        Button->AddOnRightFlickEvent(std::move(right));
}

void NvCharacterTapIcon::Dispose() {
    CharacterIcon->Dispose();
    Button->ClearClickEvent();
}
