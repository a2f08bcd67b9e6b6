#pragma once

#include "devtools/viewers/CueSteps.hpp"
#include "scenes/characters/CharacterCard.hpp"
#include "shell/framework/SceneBase.hpp"

/// The living illustration of any character, by name, and all that he says.
class CardIllustTest : public SceneBase {
public:
    static constexpr const char* TAG = "CardIllustTest";

    Ref<CharacterCard> card;
    Ref<Dropdown> characterSelect;
    Ref<CueSteps> voices;
    FIELDS_OF(SceneBase, card, characterSelect, voices)
    OPERATIONS(OnCharacter, OnClickVoice)

    Routine Load() override;
    void Dispose() override;

    void OnCharacter() { Act(ShowProc()); }
    void OnClickVoice(int cueId);

private:
    Routine ShowProc();
    void Clear();

    std::vector<std::int32_t> ids; // by option
};
