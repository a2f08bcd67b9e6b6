#pragma once

#include "scenes/characters/NvCharacterParty.hpp"
#include "scenes/equipment/NvCharacterEquipNode.hpp"
#include "shell/framework/SceneBase.hpp"

/// A party on a page, with all that its members wear.
class EquipChangePartyNode : public IconBase {
public:
    Ref<TextExpansion> PartyName, TotalPower;
    std::array<Ref<NvCharacterEquipNode>, 6> Members;
    FIELDS_OF(IconBase, PartyName, TotalPower, Members)

    void UpdateItem(int index) override;
};

/// The player's parties, and what they wear. A tap on a piece leads to where it is changed.
class EquipChange : public SceneBase {
public:
    static constexpr const char* TAG = "EquipChange";

    Ref<NvCharacterParty> Party;
    FIELDS_OF(SceneBase, Party)

    Routine Load() override;
};
