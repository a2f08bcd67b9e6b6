#pragma once

#include "scenes/characters/NvCharacterTapIcon.hpp"
#include "scenes/equipment/EquipIcons.hpp"

namespace Zephyk::Api {
struct BattleCharacterInfo;
}

/// A member of a party, and the pieces that he wears.
class NvCharacterEquipNode : public IconBase {
public:
    using EquipItem = EquipFunction::EquipItem;

    Ref<NvCharacterTapIcon> CharaIcon;
    Ref<TextExpansion> NoneLabel; // in place of a member, or of all that he could wear
    Ref<CanvasGroup> EquipField;
    std::array<Ref<EquipGeneralIcon>, 6> EquipArray; // in it, by part
    FIELDS_OF(IconBase, CharaIcon, NoneLabel, EquipField, EquipArray)

    void MadeUp();

    /// One of the player's friends, who is shown in person when he is held; below 0 nobody.
    void Setting(std::int32_t characterId, const std::array<std::int64_t, 6>& pieces);
    /// Anybody's. His pieces tell what they are when they are tapped.
    void Setting(std::int32_t characterId, std::int32_t rank, std::int32_t level, const std::vector<EquipItem>& pieces);
    /// Another player's party, as the records of battles tell it. Places without a member stay empty.
    static void ShowParty(const std::array<Ref<NvCharacterEquipNode>, 6>& places,
                          const std::vector<Zephyk::Api::BattleCharacterInfo>& party);
    /// Both hear the part.
    void SetupClick(const CallbackOf<int>& click, const CallbackOf<int>& longPress);
    void ShowCursor(int part);

private:
    void ShowPresence(bool isThere);
};
