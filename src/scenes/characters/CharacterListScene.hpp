#pragma once

#include "scenes/characters/NvCharacterList.hpp"
#include "shell/framework/SceneBase.hpp"

/// All characters of the game, also those whom the player hasn't met. Letters that nobody needs any more become bells.
class CharacterListScene : public SceneBase {
public:
    static constexpr const char* TAG = "CharacterListScene";

    Ref<NvCharacterListL> List;
    Ref<ButtonExpansion> MedalButton;
    FIELDS_OF(SceneBase, List, MedalButton)
    OPERATIONS(OnConvert)

    void Setting(const NvChangeSceneData& data) override { List->BeginAt(data); }
    Routine Load() override;
    void OnConvert() { Act(ConvertProc()); }

private:
    void ShowMedalButton();
    Routine ConvertProc();
};
