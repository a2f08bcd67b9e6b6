#include "scenes/online/OnlineRankingTop.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "scenes/online/OnlineBattleSeasonInfo.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "scenes/online/OnlineRankingSuccessive.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

bool HasPast() {
    return rating_battle_season::GetData(Player().onlineData.topInfo.prevSeasonId) != nullptr;
}

}

void OnlineRankingTop::Setup(Mode newMode) {
    mode = newMode;
    sceneNameLocalizeId = mode == Mode::Now ? "RAN_0000" : "RAN_0100";
}

Routine OnlineRankingTop::Load() {
    const bool isNow = mode == Mode::Now;
    SetBack(Free([isNow] {
        if (isNow)
            TapTo(OnlineBattleTop::TAG);
        else
            TapTo<OnlineRankingTop>([](OnlineRankingTop& screen) { screen.Setup(Mode::Now); });
    }));
    if (IsBack()) {
        tabButton->Setup(int(tab)); // they have been switched off meanwhile
        co_return;
    }
    co_yield OnlineFunction::UpdateSeason();
    co_yield FetchSeason();
}

Callback OnlineRankingTop::Again() const {
    return FillScene<OnlineRankingTop>([mode = mode](OnlineRankingTop& screen) { screen.Setup(mode); }, &ActiveScene);
}

Routine OnlineRankingTop::FetchSeason() {
    tab = Tab::World;
    worldRankingList.clear();
    playerRankingList.clear();
    nextPage = 1;
    existsNextPage = mode == Mode::Pre || Player().onlineData.topInfo.seasonEnableFlag != 0;
    if (existsNextPage) {
        co_yield FetchNextPage();
        co_yield FetchOwnPlace();
    }
    ShowSeason();
    tabButton->Setup(0);
    ShowTab();
}

/// Pages of two seasons don't go together: when another one runs by now, its ranking is shown from the first place on.
Routine OnlineRankingTop::FetchPage() {
    const auto running = [] {
        return std::pair(Player().onlineData.topInfo.seasonId, Player().onlineData.topInfo.seasonEnableFlag);
    };
    const auto shown = running();
    co_yield OnlineFunction::UpdateSeason();
    if (running() == shown)
        co_yield FetchNextPage();
    else
        co_yield FetchSeason();
}

Routine OnlineRankingTop::FetchNextPage() {
    const auto take = [this](const auto& reply) {
        worldRankingList.insert(worldRankingList.end(), reply.rankingUserList.begin(), reply.rankingUserList.end());
        nextPage = reply.page + 1;
        existsNextPage = reply.isNextPage != 0 && worldRankingList.size() < TOP_RUNKING_MAX;
    };
    const auto refuse = [](const auto& reply) { return TellPlayerIf(IsError(reply.resultStatus)); };
    const std::int32_t page = std::exchange(nextPage, -1);
    if (mode == Mode::Now)
        co_yield ClientRequest::GetTopRanking({.page = page}, Bound(this, take), Free(refuse));
    else
        co_yield ClientRequest::GetPrevTopRanking({.page = page}, Bound(this, take), Free(refuse));
    existsNextPage = existsNextPage && nextPage > 0;
}

Routine OnlineRankingTop::FetchOwnPlace() {
    ownRefusal = 0;
    const auto take = [this](const auto& reply) { playerRankingList = reply.rankingUserList; };
    const auto refuse = [this](const auto& reply) {
        ownRefusal = reply.resultStatus;
        return TellPlayerIf(IsError(ownRefusal));
    };
    if (mode == Mode::Now)
        co_yield ClientRequest::GetPlayerRanking(Bound(this, take), Bound(this, refuse));
    else
        co_yield ClientRequest::GetPrevPlayerRanking(Bound(this, take), Bound(this, refuse));
}

void OnlineRankingTop::ShowSeason() {
    const RatingTopInfoResponse& top = Player().onlineData.topInfo;
    const bool isNow = mode == Mode::Now, isSeason = !isNow || top.seasonEnableFlag != 0;
    seasonTitleText->SetText(isSeason ? OnlineFunction::GetSeasonName(isNow ? top.seasonId : top.prevSeasonId)
                                      : Localized("ONL_0014"));
    seasonDateText->SetText(!isSeason ? ""
                            : isNow   ? OnlineFunction::GetSeasonTerm(top.beginDate, top.endDate)
                                      : OnlineFunction::GetSeasonTerm(top.prevSeasonId));
    seasonDetailButton->GetGameObject().SetActive(isSeason);
    tabButton->GetGameObject().SetActive(isSeason);
    for (const Ref<ButtonExpansion>& button : {pastButton, successiveButton})
        button->GetGameObject().SetActive(isNow && HasPast());
}

void OnlineRankingTop::ShowTab() {
    const bool isOver = mode == Mode::Pre || (Player().onlineData.topInfo.seasonEnableFlag == 0 && HasPast());
    const bool isUnplaced = tab == Tab::Player && ownRefusal == StatusCode::ERROR_RANKING_PLAYER_NO_ENTRY;
    if (isOver)
        noneText->UpdateLocalize(isUnplaced ? "RAN_0102" : "RAN_0002"); // else it still counts
    else
        noneText->UpdateLocalize(tab == Tab::World ? "RAN_0003" : "ONL_0110");
    ShowRanking();
    const auto own = std::ranges::find_if(Shown(), IsOwn);
    if (tab == Tab::Player && own != Shown().end()) // he is in view, with those around him
        scroll->SetNormalizedPosition(Axis::Vertical, 1 - float(own - Shown().begin()) / float(Shown().size()));
}

void OnlineRankingTop::OnTabButtonPressed(int index) {
    tab = Tab(index);
    ShowTab();
}

void OnlineRankingTop::OnClickSeasonDetail() {
    TapTo<OnlineBattleSeasonInfo>(
        [isLast = mode == Mode::Pre](OnlineBattleSeasonInfo& season) { season.Setup(isLast); });
}

void OnlineRankingTop::OnClickSuccessive() {
    TapTo(OnlineRankingSuccessive::TAG);
}

void OnlineRankingTop::OnClickPast() {
    TapTo<OnlineRankingTop>([](OnlineRankingTop& screen) { screen.Setup(Mode::Pre); });
}

void OnlineRankingTop::ShowPlace(RankingRow& row, std::size_t index) {
    ShowUser(row, Shown().at(index));
}

void OnlineRankingTop::OnPlace(std::size_t index) {
    GoTo(Shown().at(index),
         mode == Mode::Now ? Player().onlineData.topInfo.seasonId : Player().onlineData.topInfo.prevSeasonId);
}
