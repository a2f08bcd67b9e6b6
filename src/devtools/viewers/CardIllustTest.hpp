#pragma once

#include "devtools/DeveloperScreen.hpp"
#include "devtools/viewers/CueSteps.hpp"
#include "scenes/characters/CharacterCard.hpp"

/// The living illustration of any character, by name, and all that he says. An effect can be drawn with it.
class CardIllustTest : public DeveloperScreen {
public:
    static constexpr const char* TAG = "CardIllustTest";

    Ref<CharacterCard> card;
    Ref<Dropdown> characterSelect;
    Ref<CueSteps> voices;
    Ref<GameObject> effect;
    Ref<TextExpansion> effectText;
    FIELDS_OF(DeveloperScreen, card, characterSelect, voices, effect, effectText)
    OPERATIONS(OnCharacter, OnClickVoice, OnClickEffect)

    Routine Load() override;
    void Dispose() override;

    void OnCharacter() { Act(ShowProc()); }
    void OnClickVoice(int cueId);
    void OnClickEffect() { ShowEffect(!isEffect); }

private:
    Routine ShowProc();
    void Clear();
    void ShowEffect(bool isOn);

    bool isEffect = false;

    std::vector<std::int32_t> ids; // by option
};
