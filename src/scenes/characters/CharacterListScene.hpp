#pragma once

#include "scenes/characters/NvCharacterList.hpp"
#include "shell/framework/SceneBase.hpp"

/// All characters of the game, also those whom the player hasn't met.
class CharacterListScene : public SceneBase {
public:
    static constexpr const char* TAG = "CharacterListScene";

    Ref<NvCharacterListL> List;
    FIELDS_OF(SceneBase, List)

    Routine Load() override;
};
