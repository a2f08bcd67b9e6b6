#pragma once

#include "data/ItemParamData.hpp"
#include "data/master/AbilityGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/OwnItemInfo.hpp"
#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"

/// The rules of equipment. Look-ups throw when there is no such row or piece. A piece has two numbers: the master id of
/// its kind, in 32 bits, and its own instance id, in 64.
struct EquipFunction {
    using EquipItem = Mirror::OwnItemInfo::EquipItem;
    enum class MODE { Create, Powerup, Change };

    static std::shared_ptr<const item_equipment> GetEquipData(std::int32_t equipMasterId);
    static std::shared_ptr<const item_equipment_base_status> GetBaseStatusData(std::int32_t equipMasterId);

    /// One of a piece's three values, from 1 on; 0 for any other. It grows with the second and the third ability.
    static std::int32_t GetBaseStatus(int statusIndex, std::size_t abilityCount,
                                      const item_equipment_base_status& baseStatus);
    static std::string GetBaseStatusName(std::int32_t statusId); // 1 to 7; empty for any other
    static std::string GetPartName(std::int32_t part);           // of the body, from 0 on

    // What the player owns. Nobody has a piece with an id or a place below 0: then it is an empty one.
    // Whoever keeps one while time passes asks `OwnItemInfo::GetEquip`.
    static const SharedRows<EquipItem>& UserEquip();
    static const EquipItem& GetEquipItem(std::int64_t instanceId);
    static const EquipItem& GetEquipItemAt(std::int32_t index);
    static std::int32_t GetEquipItemIndex(std::int64_t instanceId);
    /// A character of any party wears it.
    static bool CheckCharacterEquip(std::int64_t instanceId);

    // Abilities and their texts
    /// A piece holds a part, in percent, of what the ability gives at most. Ids from here on have two decimals.
    static constexpr std::int32_t FLOAT_ABILLITY_ID_MIN = 200000;
    static float GetEquipAbilityParam(std::int32_t abilityId, float param, float effectBase);
    /// What the next slot of a piece with so many abilities may bring.
    static std::vector<std::string> GetAbilityTextList(std::int32_t equipMasterId, std::size_t abilityCount);
    /// A line for each effect of an ability. With the row of its table, the best possible values stand out.
    static std::string GetAbilityEffectListText(std::int32_t abilityId, const std::array<std::int32_t, 5>& params,
                                                const equipment_ability_table::Table* row, bool isSet);
    static std::string GetSkillDetail(const std::string& textId, std::int32_t abilityId);

    // Costs. The money comes first. Nothing for a piece that can't be improved any more.
    static std::vector<ItemParamData> GetCostData(std::int32_t equipMasterId, std::size_t abilityCount, MODE mode);
    /// The player has the materials; the money doesn't count. False when nothing is to be paid.
    static bool IsCheckCost(const std::vector<ItemParamData>& cost);
    static bool IsCheckCost(std::int32_t equipMasterId, MODE mode, std::size_t abilityCount = 1) {
        return IsCheckCost(GetCostData(equipMasterId, abilityCount, mode));
    }

    // Pieces that are sold or taken apart
    /// What the latter leaves of them, each kind of item once.
    static std::vector<ItemParamData> GetRemains(const std::vector<std::int64_t>& instanceIds);
    /// They are gone. Nobody wears them any more.
    static void Remove(const std::vector<std::int64_t>& instanceIds);

    // The dialog that tells all about a piece
    /// Of a kind that the player doesn't own.
    static void OpenDetailDialog(std::int32_t equipMasterId, Callback finish = {});
    /// Of his own; tells whether he has locked it or set it free.
    static void OpenOwnDetailDialog(std::int64_t instanceId, CallbackOf<bool> finish = {},
                                    bool favoriteButtonEnable = true);
    /// Of anybody's.
    static void OpenMultiDetailDialog(const EquipItem& item, Callback close = {});

    /// Locks the piece, or sets it free. Shown at once, and taken back when the server refuses.
    static const EquipItem& UpdateFavorite(std::int64_t instanceId);
    /// Fetches the pieces that came since the last download.
    static Routine CheckEquipNewItem();
    /// The player has seen all that he owns.
    static Routine SaveViewIconList();
};
