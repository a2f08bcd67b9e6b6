#include "scenes/online/RatedRanking.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

using namespace Zephyk::Api;

bool RatedRanking::IsOwn(const UserRankingInfo& info) {
    return info.userInfo.userId == Saves().userData.Uid();
}

void RatedRanking::ShowUser(RankingRow& row, const UserRankingInfo& info) {
    const auto& [user, place] = info;
    row.ShowPlace(place);
    row.player->Show(user);
    row.SetOwn(IsOwn(info));
    row.rankIcon->Setup(user.playerRank);
    row.scoreText->SetText(Localized("ONL_0008", {Utility::NumberText(user.ratingPoint)}));
}

bool RatedRanking::IsError(std::int16_t status) {
    return status != StatusCode::ERROR_RANKING_NO_ENTRY && status != StatusCode::ERROR_RANKING_PLAYER_NO_ENTRY &&
           status != StatusCode::ERROR_RANKING_AGGREGATE_UNFINISHED;
}

void RatedRanking::GoTo(const UserRankingInfo& info, std::int32_t seasonId) {
    const bool isLeaving = ChangeTo<OnlinePlayerBattleStatus>(
        [=, userId = info.userInfo.userId](OnlinePlayerBattleStatus& screen) { screen.Setup(seasonId, userId); });
    if (!isLeaving)
        return;
    isKept = true;
    SetPool();
}

bool RatedRanking::IsBack() {
    if (!std::exchange(isKept, false))
        return false;
    SetPool(false);
    ShowRanking(false);
    return true;
}
