#include "scenes/online/OnlineBattleHistory.hpp"

#include "data/TimeFunction.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "scenes/battle/ResultWord.hpp"
#include "scenes/online/OnlineBattleHistoryInfo.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace Api = Zephyk::Api;

namespace {

constexpr std::int16_t RATED = std::int16_t(Api::OnlineBattleType::Rating),
                       FRIENDLY = std::int16_t(Api::OnlineBattleType::Friend);

}

void OnlineBattleHistoryItem::Setup(const Api::OnlineBattleHistory& battle) {
    const bool isRated = battle.battleType == RATED;
    const auto leader =
        std::ranges::find(battle.enemyCharacterList, battle.enemyCharacterId, &Api::CharacterInfoMinimum::characterId);
    const bool isKnown = leader != battle.enemyCharacterList.end();
    player->unitIcon->GetGameObject().SetActive(isKnown);
    if (isKnown)
        player->Show(Api::UserInfo{
            .characterId = leader->characterId, .charaLevel = leader->charaLevel, .charaRank = leader->charaRank});
    player->nameText->SetText(battle.enemyPlayerName.Text());
    player->levelText->SetText(Utility::NumberText(battle.enemyZlv));
    rankIcon->Setup(battle.enemyPlayerRank);
    typeText->SetText(Localized(isRated ? "ONL_0006" : "FRB_0030"));
    dateText->SetText(TimeFunction::GetString(battle.battleStartDate));
    ShowResultWord(*resultImage, Api::BattleResultForZephykApi(battle.battleResult), isRated);
    const bool isWon = battle.battleResult == std::int16_t(Api::BattleResultForZephykApi::Win);
    resultImage->color = isWon ? Color{1, 1, 1} : Color{0.7f, 0.7f, 0.85f}; // victories are seen at a glance
    rpText->SetText(isRated ? OnlineFunction::GetRpChange(battle.rpDelta) : "");
}

Callback OnlineBattleHistory::Again() const {
    return FillScene<OnlineBattleHistory>(
        [tab = tab, lastBattleId = lastBattleId](OnlineBattleHistory& list) {
            list.tab = tab;
            list.lastBattleId = lastBattleId;
        },
        &ActiveScene);
}

Routine OnlineBattleHistory::Load() {
    AnswerOf<Api::GetOnlineBattleHistoryResponse> reply;
    co_yield ClientRequest::GetOnlineBattleHistory(reply.Hand());
    if (reply)
        battles = reply->OnlineBattleHistoryList;
    tabButton->Setup(int(tab));
    OnTabButtonPressed(int(tab));
}

void OnlineBattleHistory::OnTabButtonPressed(int index) {
    tab = Tab(index);
    std::vector<Api::OnlineBattleHistory> shown = battles;
    if (tab != Tab::All)
        std::erase_if(shown, [type = tab == Tab::Online ? RATED : FRIENDLY](const auto& battle) {
            return battle.battleType != type;
        });
    const auto last =
        std::ranges::find(shown, std::exchange(lastBattleId, -1), &Api::OnlineBattleHistory::userOnlineBattleId);
    const auto place = int(last - shown.begin()), count = int(shown.size());
    noneObject->SetActive(shown.empty());
    list->Show<OnlineBattleHistoryItem>(
        std::move(shown), [this](OnlineBattleHistoryItem& row, const Api::OnlineBattleHistory& battle) {
            row.Setup(battle);
            row.button->AddOnClickEvent(Bound(this, [this, battle] {
                lastBattleId = battle.userOnlineBattleId;
                TapTo<OnlineBattleHistoryInfo>([battle](OnlineBattleHistoryInfo& screen) { screen.Setup(battle); });
            }));
        });
    if (place < count)
        list->GoTo(place);
}
