#pragma once

#include "scenes/characters/NvCharacterParty.hpp"
#include "scenes/menu/MenuListScene.hpp"

/// Shows the parties, and leads to all that makes characters stronger.
class CharacterTop : public SceneBase {
public:
    static constexpr const char* TAG = "CharacterTop";

    Ref<NvCharacterParty> Party;
    std::vector<MenuWay> ways;
    FIELDS_OF(SceneBase, Party, ways)

    void SetUpScene() override;
};
