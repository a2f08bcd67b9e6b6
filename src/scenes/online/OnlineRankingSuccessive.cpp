#include "scenes/online/OnlineRankingSuccessive.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/online/OnlineRankingTop.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

DateTime YearBefore(DateTime time) {
    const auto [year, month, day, hour, minute, second, millisecond] = time.GetParts();
    constexpr int FEBRUARY = 2, SHORTEST = 28;
    return DateTime::Of(year - 1, month, month == FEBRUARY ? std::min(day, SHORTEST) : day, hour, minute, second);
}

/// Those that have ended within a year, the latest first.
std::vector<std::int32_t> PastSeasons() {
    const DateTime now = StoryFunction::GetNow(), limit = YearBefore(now);
    std::vector<std::int32_t> ids;
    for (const rating_battle_season& season : rating_battle_season::data())
        if (const DateTime end = StoryFunction::GetDate(season.end_date); limit <= end && end < now)
            ids.push_back(season.season_id);
    std::ranges::sort(ids, std::ranges::greater());
    return ids;
}

}

void OnlineRankingSeason::Setup(std::int32_t seasonId, std::int32_t place) {
    seasonName->SetText(OnlineFunction::GetSeasonName(seasonId));
    seasonTime->SetText(OnlineFunction::GetSeasonTermYMD(seasonId));
    ownPlace->SetText(place > 0 ? Localized("RAN_0201", {Utility::NumberText(place)}) : "");
}

void OnlineRankingSuccessiveItem::ShowSeason(std::int32_t seasonId, std::int32_t place) {
    button->GetGameObject().SetActive(false);
    season->Setup(seasonId, place);
}

Routine OnlineRankingSuccessive::Load() {
    SetBack(Free(&WayBack::GoBack));
    if (IsBack())
        co_return;
    lines.clear();
    co_yield FetchPage();
    ShowRanking();
}

/// A season that the server can't tell of is left out.
Routine OnlineRankingSuccessive::FetchPage() {
    for (const std::int32_t id : PastSeasons()) {
        AnswerOf<GetOldRankingResponse> reply;
        co_yield ClientRequest::GetOldRanking(
            {.seasonId = id}, reply.Hand(),
            Free([](const GetOldRankingResponse& refusal) { return TellPlayerIf(IsError(refusal.resultStatus)); }));
        if (!reply)
            continue;
        lines.push_back({id, true, reply->playerRankingInfo});
        for (const UserRankingInfo& info : reply->rankingUserList)
            lines.push_back({id, false, info});
    }
}

void OnlineRankingSuccessive::ShowPlace(RankingRow& row, std::size_t index) {
    const Line& line = lines.at(index);
    auto& item = dynamic_cast<OnlineRankingSuccessiveItem&>(row);
    item.season->GetGameObject().SetActive(line.isSeason);
    if (line.isSeason)
        item.ShowSeason(line.seasonId, line.info.ranking);
    else
        ShowUser(row, line.info);
}

void OnlineRankingSuccessive::OnPlace(std::size_t index) {
    GoTo(lines.at(index).info, lines.at(index).seasonId);
}
