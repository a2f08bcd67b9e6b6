#include "scenes/online/OnlineRankingTop.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "scenes/friends/OnlinePlayerBattleStatus.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "shell/util/Utility.hpp"

using namespace Zephyk::Api;

namespace {

const RatingTopInfoResponse& Season() {
    return UserDataRoot::Instance()->userData->onlineData.topInfo;
}

/// That nobody is listed, or not yet, is no error.
bool IsRankingError(std::int16_t status) {
    return status != StatusCode::ERROR_RANKING_NO_ENTRY && status != StatusCode::ERROR_RANKING_PLAYER_NO_ENTRY &&
           status != StatusCode::ERROR_RANKING_AGGREGATE_UNFINISHED;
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
            SceneRoot::Instance()->ChangeInstantScene("OnlineBattleTop");
        else
            ChangeTo<OnlineRankingTop>([](OnlineRankingTop& screen) { screen.Setup(Mode::Now); });
    }));
    if (std::exchange(isKept, false)) {
        ShowRanking(false);
        co_return;
    }
    tab = Tab::World;
    worldRankingList.clear();
    playerRankingList.clear();
    nextPage = 1;
    existsNextPage = true;
    if (Season().seasonId == 0) // nobody has asked yet
        co_yield ClientRequest::RatingTopInfo(false);
    if (mode == Mode::Pre || Season().seasonEnableFlag != 0)
        co_yield FetchPage();
    else
        existsNextPage = false;
    if (mode == Mode::Pre)
        co_yield FetchOwnPlace();
    ShowSeason();
    tabButton->Setup(0);
    ShowTab();
}

Routine OnlineRankingTop::FetchPage() {
    const auto take = [this](const auto& reply) {
        worldRankingList.insert(worldRankingList.end(), reply.rankingUserList.begin(), reply.rankingUserList.end());
        nextPage = reply.page + 1;
        existsNextPage = reply.isNextPage != 0 && worldRankingList.size() < TOP_RUNKING_MAX;
    };
    const auto refuse = [](const auto& reply) { return IsRankingError(reply.resultStatus); };
    const std::int32_t page = std::exchange(nextPage, -1);
    if (mode == Mode::Now)
        co_yield ClientRequest::GetTopRanking({.page = page}, Bound(this, take), Free(refuse));
    else
        co_yield ClientRequest::GetPrevTopRanking({.page = page}, Bound(this, take), Free(refuse));
    existsNextPage = existsNextPage && nextPage > 0;
}

Routine OnlineRankingTop::FetchOwnPlace() {
    const auto take = [this](const GetPrevPlayerRankingResponse& reply) { playerRankingList = reply.rankingUserList; };
    const auto refuse = [](const GetPrevPlayerRankingResponse& reply) { return IsRankingError(reply.resultStatus); };
    co_yield ClientRequest::GetPrevPlayerRanking(Bound(this, take), Free(refuse));
}

void OnlineRankingTop::ShowSeason() {
    const RatingTopInfoResponse& top = Season();
    const bool isNow = mode == Mode::Now, isSeason = !isNow || top.seasonEnableFlag != 0;
    const auto season = rating_battle_season::GetData(isNow ? top.seasonId : top.prevSeasonId);
    const bool hasPast = rating_battle_season::GetData(top.prevSeasonId) != nullptr;
    seasonTitleText->SetText(!isSeason ? Localized("ONL_0014")
                             : season  ? OnlineFunction::GetSeasonName(season->name_id, season->times_id)
                                       : "");
    seasonDateText->SetText(!isSeason ? ""
                            : isNow   ? OnlineFunction::GetSeasonTerm(top.beginDate, top.endDate)
                                      : OnlineFunction::GetSeasonTerm(top.prevSeasonId));
    seasonDetailButton->GetGameObject().SetActive(isSeason);
    tabButton->GetGameObject().SetActive(!isNow);
    for (const Ref<ButtonExpansion>& button : {pastButton, successiveButton})
        button->GetGameObject().SetActive(isNow && hasPast);
}

void OnlineRankingTop::ShowTab() {
    noneText->UpdateLocalize(tab == Tab::Player ? "RAN_0102" : mode == Mode::Pre ? "RAN_0002" : "RAN_0003");
    ShowRanking();
}

void OnlineRankingTop::OnTabButtonPressed(int index) {
    tab = Tab(index);
    ShowTab();
}

void OnlineRankingTop::OnClickPast() {
    ChangeTo<OnlineRankingTop>([](OnlineRankingTop& screen) { screen.Setup(Mode::Pre); });
}

void OnlineRankingTop::ShowPlace(RankingRow& row, std::size_t index) {
    const auto& [user, place] = Shown().at(index);
    row.ShowPlace(place);
    row.player->Show(user);
    row.SetOwn(user.userId == UserDataRoot::Instance()->localSaveData->userData.Uid());
    row.rankIcon->Setup(user.playerRank);
    row.scoreText->SetText(Localized("ONL_0008", {Utility::NumberText(user.ratingPoint)}));
}

void OnlineRankingTop::OnPlace(std::size_t index) {
    using From = OnlinePlayerBattleStatus::From;
    const bool isNow = mode == Mode::Now;
    const std::int32_t seasonId = isNow ? Season().seasonId : Season().prevSeasonId;
    const bool isLeaving = ChangeTo<OnlinePlayerBattleStatus>(
        [=, userId = Shown().at(index).userInfo.userId](OnlinePlayerBattleStatus& screen) {
            screen.Setup(isNow ? From::Now : From::Pre, seasonId, userId);
        });
    if (!isLeaving)
        return;
    isKept = true;
    SetPool();
}
