#include "rules/gacha/GashaFunction.hpp"

#include "data/ItemParameter.hpp"
#include "data/MasterDataManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/NumberedText.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryFunction.hpp"

#include <algorithm>

using master::ItemCategory;

std::vector<gasha_table> GashaFunction::TablesOf(const gasha_pack& pack) {
    std::vector<gasha_table> tables;
    for (const gasha_table& table : gasha_table::data())
        if (table.gasha_pack_id == pack.gasha_pack_id)
            tables.push_back(table);
    return tables;
}

bool GashaFunction::HasTicketFor(const gasha_series& series) {
    return StoryFunction::IsInPeriod(series.begin_date, series.end_date) &&
           std::ranges::any_of(gasha_pack::data(), [&](const gasha_pack& pack) {
               return pack.gasha_series_id == series.ID() && pack.consume_item_type == ItemCategory::GASHA_TICKET &&
                      StoryFunction::IsInPeriod(pack.begin_date, pack.end_date) &&
                      ItemParameter::GetItemNum(pack.consume_item_type, pack.consume_item_id) >= pack.consume_item_num;
           });
}

std::int32_t GashaFunction::GetLotteryNum(const gasha_pack& pack) {
    std::int32_t draws = 0;
    for (const gasha_table& table : TablesOf(pack))
        draws += table.lottery_num;
    return draws;
}

std::string GashaFunction::GetGashaSeriesName(const gasha_series& series) {
    return NumberedText("GST_{0:D4}", series.gasha_series_id);
}

std::string GashaFunction::GetFlavor(const gasha_pack& pack) {
    return NumberedText("GSP_{0:D4}", pack.gasha_pack_detail_id);
}

std::vector<GashaFunction::BoostInfo> GashaFunction::GetPreviewBoostInfos() {
    return {{1, 0}};
}

BattleSetting GashaFunction::GetBattleSetting(std::int32_t characterId, std::int32_t modeParam) {
    constexpr std::int32_t DUMMY = 9000, STAGE = 2;
    const CharacterMasterProxy character(
        characterId, -1, {.boostSkills = GetPreviewBoostInfos(), .chargeLevel = {1, 1, 1}, .passiveLevel = {1, 0, 0}});
    BattleSetting setting{
        .playerTeam = {.battleCharacters = {character},
                       .randomSeed = NewRandomSeed(),
                       .partyPower = character.unit_parameter().total_power},
        .enemyTeam = {.battleCharacters = {CharacterMasterProxy(DUMMY, -1, {.passiveLevel = EMPTY_SKILL_LV})},
                      .randomSeed = NewRandomSeed() + 1},
        .stage = {.id = STAGE},
        .spec = {.mode = BattleSetting::Mode::Preview,
                 .modeParam = modeParam,
                 .storyId = 0,
                 .introDemoId = 0,
                 .outroDemoId = 0,
                 .lastTurn = 1,
                 .timeLimit = 1,
                 .supplyCosmo = MasterDataManager::SettingNumber("story_supply_cosmo"),
                 .hasIntroAction = MasterDataManager::SettingNumber("story_has_intro_action") > 0},
        .playerInitiative = false,
        .onlineBattleType = BattleSetting::OnlineBattleType::Rating,
        .friendBattleType = BattleSetting::FriendBattleType::Client};
    setting.playerTeam.SetBattleMemberEquip(Player().party.activePartyIndex);
    return setting;
}
