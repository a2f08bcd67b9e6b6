#include "scenes/events/RankEventRanking.hpp"

#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/Restart.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "scenes/events/RankEventPartyEquipDetail.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

using namespace Zephyk::Api;

namespace {

std::string PointsText(std::int64_t points) {
    return Localized("RKE_0202", {Utility::NumberText(points)});
}

bool IsOtherError(std::int16_t status) {
    return RankEventFunction::IsOtherError(status);
}

}

void RankEventRankingMaxScoreListItem::Setup(const RankingEventBestScoreRankingEntry& entry) {
    ShowPlace(entry.orderNumber);
    userNameText->SetText(entry.playerName.Text());
    scoreText->SetText(PointsText(entry.bestScore));
    for (std::size_t i = 0; i < characterIcon.size(); i++) {
        const bool isThere = i < entry.battleCharacterList.size();
        characterIcon[i]->GetGameObject().SetActive(isThere);
        if (!isThere)
            continue;
        const BattleCharacterInfo& member = entry.battleCharacterList[i];
        characterIcon[i]->Setting(member.characterId, member.charaRank,
                                  BoostFunction::GetBoostRank(member.characterId, member.charaLevel), false, false);
        characterIcon[i]->ViewLevel(member.charaLevel, false);
    }
}

void RankEventRanking::Setup(RankType type, bool isPreviousDay) {
    rankType = type;
    prevDaily = isPreviousDay && type == RankType::DailyScore;
}

Routine RankEventRanking::Load() {
    tabButtonGroup->Setup(int(rankType) - 1);
    co_yield TabUpdate();
}

Callback RankEventRanking::Again() const {
    return FillScene<RankEventRanking>(
        [type = rankType, isPast = prevDaily](RankEventRanking& ranking) { ranking.Setup(type, isPast); },
        &ActiveScene);
}

void RankEventRanking::OnTabButtonPressed(int index) {
    Setup(RankType(index + 1), false);
    StartTab();
}

void RankEventRanking::OnClickDateSwitch() {
    prevDaily = !prevDaily;
    StartTab();
}

/// What the last tab still waits for must not fill this one.
void RankEventRanking::StartTab() {
    Restart(*this, update, TabUpdate());
}

Routine RankEventRanking::TabUpdate() {
    places.clear();
    bestBattles.clear();
    page = 1;
    tabs++;
    existsNextPage = false;
    SetupLabel();
    for (const Ref<GameObject>& part : {scoreRankRoot, maxScoreRankRoot, Ref<GameObject>(&noneText->GetGameObject())})
        part->SetActive(false);
    co_yield FetchPage();
    co_yield LoginCheckProc(); // yesterday's places may have become those of the day before
    if (!IsMaxScore() && PlaceCount() > 0)
        co_yield FetchOwnPlace();
    (IsMaxScore() ? maxScoreRankRoot : scoreRankRoot)->SetActive(PlaceCount() > 0);
    ShowRanking();
}

Routine RankEventRanking::FetchOwnPlace() {
    AnswerOf<GetRankingEventRankingInfoResponse> own;
    co_yield ClientRequest::GetRankingEventRankingInfo({.rankingType = std::uint8_t(rankType), .prevDay = prevDaily},
                                                       own.Hand(),
                                                       Free([](const GetRankingEventRankingInfoResponse& refusal) {
                                                           return TellPlayerIf(IsOtherError(refusal.resultStatus));
                                                       }));
    if (own)
        SetupInfo(*own);
}

Routine RankEventRanking::FetchPage() {
    const auto take = [this, asked = tabs](auto& list, const auto& reply) {
        if (asked != tabs)
            return;
        list.insert(list.end(), reply.entryList.begin(), reply.entryList.end());
        existsNextPage = reply.lastPage >= ++page;
    };
    const auto refuse = [](const auto& refusal) { return TellPlayerIf(IsOtherError(refusal.resultStatus)); };
    if (IsMaxScore())
        co_yield ClientRequest::GetRankingEventBestScoreRanking(
            {.page = std::uint8_t(page)}, Bound(this, [=, this](const auto& reply) { take(bestBattles, reply); }),
            Free(refuse));
    else
        co_yield ClientRequest::GetRankingEventTopRanking(
            {.rankingType = std::uint8_t(rankType), .prevDay = prevDaily, .page = std::uint8_t(page)},
            Bound(this, [=, this](const auto& reply) { take(places, reply); }), Free(refuse));
}

void RankEventRanking::SetupLabel() {
    constexpr std::int64_t BEST_BATTLES = 10;
    const auto event = RankEventFunction::GetRankEvent();
    const auto status = RankEventStatus(Player().rankEventData.status);
    const bool isDaily = rankType == RankType::DailyScore;
    const auto top = [](std::int64_t count) { return Localized("RKE_0203", {Utility::NumberText(count)}); };
    noneText->UpdateLocalize(status == RankEventStatus::PreOpen     ? "RKE_0200"
                             : status == RankEventStatus::Aggregate ? "RAN_0002"
                                                                    : "RKE_0211");
    scoreLabelText->SetText(Localized(isDaily ? "RKE_0004" : "RKE_0002"));
    rankListLabelText->SetText(event ? top(isDaily ? event->daily_top_rank : event->total_top_rank) : "");
    maxScoreLabelText->SetText(top(BEST_BATTLES));
    userMaxScoreText->SetText(PointsText(Player().rankEventData.bestScore));
    dailyTabText->SetText(Localized(prevDaily ? "RKE_0208" : "MIS_0006"));
    dateSwitchButtonText->SetText(Localized(prevDaily ? "RKE_0209" : "RKE_0206"));
    dateSwitchButton->GetGameObject().SetActive(isDaily && status != RankEventStatus::Aggregate);
    for (const RankType other : {RankType::TotalScore, RankType::MaxScore}) // yesterday has only one ranking
        tabButtonGroup->tabButtons.at(std::size_t(other) - 1)->GetGameObject().SetActive(!prevDaily);
}

void RankEventRanking::SetupInfo(const GetRankingEventRankingInfoResponse& own) {
    userRankText->SetText(RankEventFunction::GetPlaceText(own.myScore > 0 ? own.myOrderNumber : 0,
                                                          own.myOrderPercent > 0 ? own.myOrderPercent : -1));
    userScoreText->SetText(PointsText(own.myScore));
    lastUpdateText->SetText(Localized("RKE_0204") + (own.aggregateDate < 0
                                                         ? Localized("RKE_0212")
                                                         : TimeFunction::GetString(own.aggregateDate)));
    rankDistMap->Setup(own, rankType == RankType::DailyScore);
}

void RankEventRanking::ShowPlace(RankingRow& row, std::size_t index) {
    if (auto* const battle = dynamic_cast<RankEventRankingMaxScoreListItem*>(&row))
        return battle->Setup(bestBattles.at(index));
    const RankingEventRankingEntry& place = places.at(index);
    row.ShowPlace(place.orderNumber);
    row.player->Show(place);
    row.scoreText->SetText(PointsText(place.score));
    row.button->SetEnabled(false); // leads nowhere
}

/// Only a single battle has a party to be looked at.
void RankEventRanking::OnPlace(std::size_t index) {
    if (IsMaxScore())
        TapTo<RankEventPartyEquipDetail>(
            [battle = bestBattles.at(index)](RankEventPartyEquipDetail& detail) { detail.Setup(battle); });
}
