#include "requests/OnlineFunction.hpp"

#include "data/ItemParameter.hpp"
#include "data/MasterDataManager.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/AbilityGroup.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/master/FindRow.hpp"
#include "data/master/MasterGroups.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/NumberedText.hpp"
#include "data/texts/PeriodText.hpp"
#include "engine/math/FreeRandom.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "rules/battle/StageNames.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryFunction.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>
#include <limits>

namespace {

BattleSetting::Spec OnlineSpec(bool isNetwork) {
    return {
        .mode = BattleSetting::Mode::Online,
        .lastTurn = MasterDataManager::SettingNumber("online_limit_turn"),
        .timeLimit = MasterDataManager::SettingNumber("online_time_limit"),
        .supplyCosmo = MasterDataManager::SettingNumber("online_supply_cosmo"),
        .hasIntroAction = MasterDataManager::SettingNumber("online_has_intro_action") > 0,
        .hasIntroBoss = MasterDataManager::SettingNumber("online_has_intro_boss") > 0,
        .isNetwork = isNetwork,
    };
}

/// The player as the other one sees him.
TeamInfo OnlineTeam(std::int32_t partyId, const std::vector<std::int32_t>& fighterIds) {
    const UserData& player = Player();
    TeamInfo team = PlayerTeam(partyId, fighterIds);
    team.randomSeed = FreeRandom::Next(0, std::numeric_limits<std::int32_t>::max()); // two clocks may agree
    team.userName = player.common.name;
    team.ratingPoint = player.onlineData.topInfo.rp;
    team.ratingRank = player.onlineData.topInfo.rank;
    team.ranking = player.onlineData.topInfo.seasonRanking;
    team.assistPhrase = player.common.assistPhraseId;
    team.honor = player.common.honorId;
    return team;
}

std::int32_t RequisiteItemId(std::int32_t tradingGroupId) {
    const auto offer = FindRow(&trading_item::trading_group_id, tradingGroupId);
    return offer ? offer->requisite_item_id : -1;
}

}

bool OnlineFunction::IsShowHomeAttention() {
    const rating_battle_season* latest = nullptr;
    const MasterRows<rating_battle_season> seasons = rating_battle_season::data();
    for (const rating_battle_season& season : seasons)
        if (StoryFunction::IsInPeriod(season.begin_date, season.end_date) &&
            (!latest || StoryFunction::GetDate(latest->begin_date) < StoryFunction::GetDate(season.begin_date)))
            latest = &season;
    return latest && !Saves().onlineData.IsShownStartDialog(latest->season_id);
}

Routine OnlineFunction::UpdateSeason() {
    const Zephyk::Api::RatingTopInfoResponse& known = Player().onlineData.topInfo;
    if (known.seasonId == 0 || known.endDate <= TimeFunction::NowUnixTime())
        co_yield ClientRequest::RatingTopInfo(true);
}

std::int32_t OnlineFunction::GetNextRp(std::int32_t rank, std::int64_t rp) {
    const auto next = rating_battle_rank::GetData(rank + 1);
    return next ? std::int32_t(next->rank_up_point - rp) : -1;
}

std::shared_ptr<const rating_battle_rank> OnlineFunction::GetNextPromotionRankData(std::int32_t rank) {
    const MasterRows<rating_battle_rank> ranks = rating_battle_rank::data();
    return ranks.Hold(std::ranges::find_if(
        ranks, [&](const rating_battle_rank& row) { return row.battle_rank > rank && row.rank_up_cond_type > 0; }));
}

std::string OnlineFunction::GetRankName(std::int32_t rank) {
    return NumberedText("CMN_{0:D4}", rank + 900);
}

std::string OnlineFunction::GetRpChange(std::int32_t points) {
    return Localized("ONL_0008", {(points > 0 ? "+" : "") + Utility::NumberText(points)});
}

std::string OnlineFunction::GetSeasonName(const std::string& seasonNameId, std::int32_t seasonTimesId) {
    return seasonTimesId >= 0 ? Localized(seasonNameId, {seasonTimesId}) : Localized(seasonNameId);
}

std::string OnlineFunction::GetSeasonName(std::int32_t seasonId) {
    const auto season = rating_battle_season::GetData(seasonId);
    return season ? GetSeasonName(season->name_id, season->times_id) : "";
}

std::string OnlineFunction::GetSeasonTerm(std::int32_t seasonId) {
    const auto season = rating_battle_season::GetData(seasonId);
    return season ? PeriodText(TimeFunction::GetString(season->begin_date, true),
                               TimeFunction::GetString(season->end_date, true))
                  : "";
}

std::string OnlineFunction::GetSeasonTermYMD(std::int32_t seasonId) {
    const auto season = rating_battle_season::GetData(seasonId);
    return season ? PeriodText(TimeFunction::GetStringYMD(season->begin_date, true),
                               TimeFunction::GetStringYMD(season->end_date, true))
                  : "";
}

std::string OnlineFunction::GetSeasonTerm(std::int64_t beginDate, std::int64_t endDate) {
    return PeriodText(TimeFunction::GetString(beginDate), TimeFunction::GetString(endDate));
}

std::array<std::int32_t, 3>
OnlineFunction::GetCosmos(const std::vector<std::optional<CharacterMasterProxy>>& characters) {
    std::array<std::int32_t, 3> counts{};
    for (const std::optional<CharacterMasterProxy>& character : characters)
        if (character)
            for (const std::int32_t id : character->CosmoIds())
                if (const auto cosmo = id < 0 ? nullptr : cosmo_master::GetData(id))
                    counts[std::size_t(cosmo->Type())]++;
    return counts;
}

std::string OnlineFunction::GetStageName(std::int32_t stageId) {
    if (stageId == StageSetting::STATGE_RANDOM_ID)
        return Localized("FRB_0024");
    return NumberedText("STG_{0:D4}", stageId);
}

std::string OnlineFunction::GetAlertCategory(std::int32_t alertCategoryId) {
    return NumberedText("BHT_{0:D4}", alertCategoryId + 209);
}

std::string OnlineFunction::GetLoginInfo(std::int64_t lastAccess) {
    constexpr TimeSpan LONGEST{999 * TimeSpan::DAY};
    const TimeSpan since = StoryFunction::GetNow() - TimeFunction::FromUnixTime(lastAccess);
    if (since < TimeSpan{TimeSpan::MINUTE})
        return Localized("CMN_0608");
    return SpanText(TimeSpanExt::Min(since, LONGEST), {"CMN_0604", "CMN_0605", "CMN_0606"});
}

void OnlineFunction::SetTradeItemIcon(ItemIcon& icon, std::int32_t tradingGroupId, std::int32_t itemType) {
    if (const std::int32_t id = RequisiteItemId(tradingGroupId); id >= 0)
        Guard("icon of an item to exchange", [&] { icon.Setup(itemType, id, false, false); });
}

std::string OnlineFunction::GetTradeItemName(std::int32_t tradingGroupId, std::int32_t itemType) {
    const std::int32_t id = RequisiteItemId(tradingGroupId);
    return id < 0 ? "" : GetTradeGetItemName(itemType, id);
}

std::string OnlineFunction::GetTradeGetItemName(std::int32_t itemType, std::int32_t itemId) {
    std::string name;
    Guard("name of an item to exchange", [&] { name = ItemParameter::GetItemName(itemType, itemId); });
    return name;
}

std::int64_t OnlineFunction::GetTradeItemNum(std::int32_t tradingGroupId, std::int32_t itemType) {
    const std::int32_t id = RequisiteItemId(tradingGroupId);
    return id < 0 ? 0 : ItemParameter::GetItemNum(itemType, id);
}

std::string OnlineFunction::GetTradeLimit() {
    const DateTime now = StoryFunction::GetNow();
    const TimeSpan today{now.ticks % TimeSpan::DAY}, change = TimeSpan::FromHours(TimeFunction::SPANNING_HOURS);
    const TimeSpan left = change - today + TimeSpan{today < change ? 0 : TimeSpan::DAY};
    return Localized("CLH_0001") + " " + SpanText(left, TIME_LEFT);
}

bool OnlineFunction::IsPartyEmpty() {
    const Mirror::Party& party = Player().party;
    return std::ranges::all_of(party.partyInfo.at(std::size_t(party.activePartyIndex)).characters,
                               [](const auto& slot) { return slot.characterId < 0; });
}

BattleSetting OnlineFunction::GetBattleSettingPvP(Zephyk::Api::OnlineBattleType type, Mirror::FriendBattleType role,
                                                  std::int32_t playerPartyId, std::int64_t enemyUserId) {
    constexpr std::size_t FIGHTERS = 3;
    std::vector<std::int32_t> fighterIds;
    for (const auto& slot : Player().party.partyInfo.at(std::size_t(playerPartyId)).characters)
        if (slot.characterId >= 0 && fighterIds.size() < FIGHTERS)
            fighterIds.push_back(slot.characterId);

    BattleSetting setting;
    setting.playerTeam = OnlineTeam(playerPartyId, fighterIds);
    setting.enemyTeam.randomSeed = NewRandomSeed() + 1;
    setting.spec = OnlineSpec(true);
    setting.playerInitiative = ClientRequest::Instance()->UserId() < enemyUserId;
    setting.onlineBattleType = type;
    setting.friendBattleType = role;
    return setting;
}

BattleSetting OnlineFunction::GetBattleSettingGhost() {
    const Mirror::Online::BattleInfo& battle = Player().onlineData.battleInfo;

    BattleSetting setting;
    setting.playerTeam = OnlineTeam(battle.partyId, {battle.characterIds.begin(), battle.characterIds.end()});
    TeamInfo& ghost = setting.enemyTeam;
    for (const std::int32_t id : battle.ghostAllCharacterIds)
        if (story_character_master::GetData(id)) {
            const bool fights = std::ranges::find(battle.ghostSelCharacterIds, id) != battle.ghostSelCharacterIds.end();
            (fights ? ghost.battleCharacters : ghost.backupCharacters).push_back(CharacterMasterProxy::OfStory(id));
        }
    ghost.ratingPoint = setting.playerTeam.ratingPoint;
    ghost.ratingRank = setting.playerTeam.ratingRank;
    ghost.ranking = setting.playerTeam.ranking;
    ghost.randomSeed = NewRandomSeed() + 1;
    if (const auto party = story_party::GetData(battle.storyPartyId)) {
        ghost.aiDataAssetName = party->story_party_ai_asset_name;
        ghost.aiDataMarrowfallMin = party->story_party_marrowfall_min;
        ghost.aiDataMarrowfallMax = party->story_party_marrowfall_max;
        ghost.aiDataTimeRateToThink = party->story_party_ai_param;
    }
    setting.stage.id = StageNames::GetRandomStageId();
    setting.spec = OnlineSpec(false);
    setting.onlineBattleType = BattleSetting::OnlineBattleType::Rating;
    setting.friendBattleType = BattleSetting::FriendBattleType::Client;
    return setting;
}

void OnlineFunction::SetValueServer(const std::string& key, const std::string& value, Callback stored) {
    ClientRequest::SetValue({.keyname = key, .value = value},
                            Free([stored](const Zephyk::Api::SetValueResponse&) { stored(); }));
}

ICommand OnlineFunction::GetValuesServer(const std::vector<std::string>& keys,
                                         CallbackOf<const std::map<std::string, std::string>&> received) {
    return ClientRequest::GetValue(
        {.keys = {keys.begin(), keys.end()}}, Free([keys, received](const Zephyk::Api::GetValueResponse& reply) {
            std::map<std::string, std::string> values;
            for (const std::string& key : keys)
                values[key] = "";
            for (const Zephyk::Api::KvsEntry& entry : reply.entryList)
                if (const auto asked = values.find(entry.keyname.Text()); asked != values.end())
                    asked->second = entry.value.Text();
            received(values);
        }));
}
