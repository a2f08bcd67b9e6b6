#pragma once

#include "scenes/characters/CharacterIconButton.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"

/// A character's card that can be tapped, held and flicked.
class NvCharacterTapIcon : public Component {
public:
    Ref<CharacterSelectButton> Button; // all lies in it
    Ref<NvCharacterIcon> CharacterIcon;
    Ref<CanvasGroup> SelectIcon; // it is in the party
    Ref<Image> SelectFileter;
    FIELDS(Button, CharacterIcon, SelectFileter, SelectIcon)

    void MadeUp();

    void Setting(std::int32_t id, bool isUser);
    void Setting(const story_character_master& storyCharacter, bool isStray = false);
    void SetupPartyIcon(bool isActive);

    void ViewLevel(std::int32_t level) { CharacterIcon->ViewLevel(level, true); }
    void ViewParameter() { CharacterIcon->ViewParameter(); }
    void ViewParameter(const SCharacterParameter& parameter) { CharacterIcon->ViewParameter(parameter); }
    void ViewRank(std::int32_t rank) { CharacterIcon->ViewRank(rank); }
    void SetHide(bool isHide) { CharacterIcon->ViewHide(isHide); }

    // Each takes the place of what was there
    void Click(Callback action) { Button->AddOnClickEvent(std::move(action)); }
    void LongClick(Callback action) { Button->AddOnLongPressEvent(std::move(action)); }
    void Flick(Callback left, Callback right); // an empty one leaves what is there

    void Dispose();
};
