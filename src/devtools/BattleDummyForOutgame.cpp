#include "devtools/BattleDummyForOutgame.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

using enum BattleResultForZephykApi;
constexpr std::array<BattleResultForZephykApi, BattleDummyForOutgame::RESULTS> ORDER{Win, Draw, Lose, Unjust};

}

/// Challenges that were achieved before stay so.
Routine BattleDummyForOutgame::Load() {
    const auto battle = Saves().storyData.GetResumeBattleInfo();
    if (!outcome.isOnline && battle.exists)
        std::ranges::copy_n(StoryFunction::GetChallengeFlags(battle.storyMasterId).begin(), CHALLENGES,
                            outcome.challenges.begin());
    for (int i = RESULTS; i < CHOICES; i++)
        choices.at(std::size_t(i))->GetGameObject().SetActive(!outcome.isOnline);
    UpdateCheckmarks();
    co_return;
}

void BattleDummyForOutgame::OnClick(int index) {
    if (index < RESULTS)
        outcome.result = ORDER.at(std::size_t(index));
    else if (index < RESULTS + CHALLENGES)
        outcome.challenges.at(std::size_t(index - RESULTS)) ^= true;
    else
        outcome.challenges.fill(!IsAllAchieved());
    UpdateCheckmarks();
}

void BattleDummyForOutgame::UpdateCheckmarks() const {
    for (std::size_t i = 0; i < RESULTS; i++)
        checkmarks[i]->SetEnabled(ORDER[i] == outcome.result);
    for (std::size_t i = 0; i < CHALLENGES; i++)
        checkmarks[RESULTS + i]->SetEnabled(outcome.challenges[i]);
    checkmarks.back()->SetEnabled(IsAllAchieved());
}

void BattleDummyForOutgame::OnClickNext() {
    auto& battle = Player().onlineData.battleInfo;
    if (outcome.isOnline && battle.onlineBattleType == Zephyk::Api::OnlineBattleType::Friend) {
        battle.koCharacterIds.clear();
        SceneRoot::Instance()->StartCoroutine(BattleExit::FightAgain(battle.friendBattleType));
        return;
    }
    if (outcome.isOnline && battle.onlineBattleType != Zephyk::Api::OnlineBattleType::Rating)
        return;
    TapTo<BattleResultStory>(Free([input = outcome](BattleResultStory& scene) { scene.Setup(input); }),
                             BattleResultStory::TAG, SceneChangeProductionType::Fade);
}
