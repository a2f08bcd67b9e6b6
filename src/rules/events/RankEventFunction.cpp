#include "rules/events/RankEventFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/EventGroup.hpp"
#include "data/master/FindRow.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "rules/battle/FoughtBattle.hpp"
#include "rules/story/StoryFunction.hpp"

#include <algorithm>

using Stats::Counter;

namespace {

RankEventBattleResultInfo& LastResult() {
    return UserDataRoot::Instance()->runState.rankEventBattle;
}

std::int32_t ModeElement(std::int32_t modeParam) {
    return modeParam >= 1 && modeParam <= 5 ? modeParam : 0;
}

std::int32_t Percent(std::int32_t value, std::int32_t percent) {
    return std::int32_t(std::int64_t(value) * percent / 100);
}

/// What a score reads. Nothing when there is none.
std::int32_t* ElementOf(RankEventBattleResultInfo& result, std::int32_t scoreId) {
    const std::int32_t type = scoreId < 0 ? 0 : ranking_score::GetScoreType(scoreId);
    return type >= 1 && type <= std::int32_t(result.elements.size()) ? &result.elements[std::size_t(type - 1)]
                                                                     : nullptr;
}

std::vector<std::int32_t> MembersOf(std::int32_t partyIndex) {
    std::vector<std::int32_t> ids;
    for (const auto& member : Player().party.partyInfo.at(std::size_t(partyIndex)).characters)
        ids.push_back(member.characterId);
    return ids;
}

/// What a score of the last battle brings.
RankEventPointInfo::Slot SlotOf(std::int32_t scoreId, std::int32_t ratio, std::int32_t rate) {
    RankEventPointInfo::Slot slot{.scoreId = scoreId};
    if (scoreId < 0)
        return slot;
    RankEventBattleResultInfo& result = LastResult();
    const std::int32_t* const element = ElementOf(result, scoreId);
    slot.score = element ? *element : 0;
    const bool isPaid = result.isSkip ? element == result.elements.data() : result.isWin;
    if (isPaid)
        slot.point = Percent(ranking_score::GetScorePoint(scoreId, slot.score, "<="), ratio);
    slot.buff = Percent(slot.point, rate) - slot.point;
    return slot;
}

/// -1 when the event has none.
std::int32_t HardestBattle(std::int32_t rankEventGroupId) {
    constexpr std::int16_t EX_STAGE = 4;
    for (const ranking_event_stages& stage : ranking_event_stages::data())
        if (stage.ranking_event_group_id == rankEventGroupId && stage.stage_id == EX_STAGE)
            return stage.story_master_id;
    return -1;
}

}

void RankEventFunction::SetupBattleResult(const FoughtBattle& battle) {
    RankEventBattleResultInfo& result = LastResult() = {};
    result.isWin = battle.IsWon();
    for (const auto* members :
         {&battle.setting.playerTeam.battleCharacters, &battle.setting.playerTeam.backupCharacters})
        for (const CharacterMasterProxy& member : *members)
            result.partyCharaIds.push_back(member.character_id());
    if (!result.isWin)
        return;
    const auto most = [&](Counter hit, Counter slip) {
        return battle.player ? std::max(battle.player->GetMax(hit), battle.player->GetMax(slip)) : 0;
    };
    result.elements = {ModeElement(battle.setting.spec.modeParam), battle.remainingTurns, battle.playerAlive,
                       most(Counter::ReceivedDamage, Counter::ReceivedSlipDamage),
                       most(Counter::SentDamage, Counter::SentSlipDamage)};
}

void RankEventFunction::SetupBattleResultBySkip(std::int32_t modeParam, std::int32_t activePartyIndex) {
    RankEventBattleResultInfo& result = LastResult() = {};
    result.isSkip = result.isWin = true;
    result.elements[0] = ModeElement(modeParam);
    result.partyCharaIds = MembersOf(activePartyIndex);
}

void RankEventFunction::SetupBattleResultAgain(const ranking_event_stages& stage,
                                               const Zephyk::Api::RankingEventBattleRequest& told, bool isWin,
                                               std::int32_t partyIndex) {
    RankEventBattleResultInfo& result = LastResult() = {};
    result.isWin = isWin;
    result.partyCharaIds = MembersOf(partyIndex);
    const auto group = ranking_score_group::GetData(stage.score_group_id);
    if (!group)
        return;
    for (const auto& [scoreId, score] :
         {std::pair(group->score1_id, told.score1), std::pair(group->score2_id, told.score2),
          std::pair(group->score3_id, told.score3), std::pair(group->score4_id, told.score4),
          std::pair(group->score5_id, told.score5), std::pair(group->score6_id, told.score6)})
        if (std::int32_t* const element = ElementOf(result, scoreId))
            *element = score;
}

RankEventPointInfo RankEventFunction::GetPointInfo(const ranking_event_stages* stage) {
    if (!stage)
        return {};
    const std::int32_t bonus =
        event_special_character::GetScoreBonusOfParty(LastResult().partyCharaIds, stage->ranking_event_group_id, 0);
    return GetPointInfoByScoreId(stage->score_group_id, 100 + bonus);
}

RankEventPointInfo RankEventFunction::GetPointInfoByScoreId(std::int32_t scoreGroupId, std::int32_t eventBuffRate) {
    const auto group = ranking_score_group::GetData(scoreGroupId);
    if (!group)
        return {};
    return {{SlotOf(group->score1_id, group->score1_ratio, eventBuffRate),
             SlotOf(group->score2_id, group->score2_ratio, eventBuffRate),
             SlotOf(group->score3_id, group->score3_ratio, eventBuffRate),
             SlotOf(group->score4_id, group->score4_ratio, eventBuffRate),
             SlotOf(group->score5_id, group->score5_ratio, eventBuffRate),
             SlotOf(group->score6_id, group->score6_ratio, eventBuffRate)}};
}

bool RankEventFunction::IsSpecial(std::int32_t characterId) {
    const auto status = RankEventStatus(Player().rankEventData.status);
    return (status == RankEventStatus::PreOpen || status == RankEventStatus::Open) &&
           event_special_character::GetEventSpecialCharacterData(characterId, Player().rankEventData.groupId, 0);
}

std::int32_t RankEventFunction::GetModeParamStory(const ranking_event_stages* stage) {
    return stage ? ModeElement(stage->stage_id + 1) : 0;
}

std::string RankEventFunction::GetModeName(const ranking_event_stages* stage) {
    static constexpr std::array NAMES{"RKE_0802", "RKE_0803", "RKE_0804", "RKE_0805", "RKE_0013"};
    const std::int32_t mode = GetModeParamStory(stage);
    return mode == 0 ? "" : Localized(NAMES[std::size_t(mode - 1)]);
}

std::string RankEventFunction::GetRankEventName() {
    return GetRankEventName(Player().rankEventData.groupId);
}

std::string RankEventFunction::GetRankEventName(std::int32_t rankEventGroupId) {
    const std::int32_t enemy = StoryFunction::GetEXMainEnemyElementId(HardestBattle(rankEventGroupId));
    return enemy < 0 ? "" : Localized("RKE_1000", {NumberedText("CHA_{0:D4}", enemy)});
}

std::int32_t RankEventFunction::GetMainEnemy(std::int32_t rankEventGroupId) {
    const auto enemy = StoryFunction::GetEXMainEnemy(HardestBattle(rankEventGroupId));
    return enemy ? enemy->character_id : -1;
}

/// The server doesn't name an event any more that has closed before he came home.
std::int32_t RankEventFunction::GetEndingDemoId() {
    const auto& told = Saves().eventNotice.ReadEventNoticeIds();
    for (const ranking_event& event : ranking_event::data())
        if (event.story_event_notice_demo_id >= 0 && std::ranges::count(told, event.story_event_notice_demo_id) == 0 &&
            StoryFunction::IsClear(HardestBattle(event.ranking_event_group_id)))
            return event.story_event_notice_demo_id;
    return -1;
}

std::shared_ptr<const ranking_event> RankEventFunction::GetRankEvent() {
    return FindRow(&ranking_event::ranking_event_group_id, Player().rankEventData.groupId);
}

std::int32_t RankEventFunction::GetExPointMax() {
    std::int32_t needed = 0;
    for (const ranking_event_stages& stage : ranking_event_stages::data())
        if (stage.ranking_event_group_id == Player().rankEventData.groupId && stage.need_ex_pt > 0)
            needed = stage.need_ex_pt;
    return needed;
}

void RankEventFunction::SetUserRankEventData(const Zephyk::Api::RankingEventInfo& info) {
    Player().rankEventData.Update(info);
}

void RankEventFunction::UpdateTotalRank(std::int32_t totalRank, std::int64_t totalRankUpdatedAt) {
    Player().rankEventData.totalRank = totalRank;
    Player().rankEventData.totalPercent = -1;
    Player().rankEventData.totalRankUpdatedAt = totalRankUpdatedAt;
}

void RankEventFunction::UpdateTotalPercent(std::int32_t totalPercent, std::int64_t totalRankUpdatedAt) {
    Player().rankEventData.totalRank = -1;
    Player().rankEventData.totalPercent = totalPercent;
    Player().rankEventData.totalRankUpdatedAt = totalRankUpdatedAt;
}
