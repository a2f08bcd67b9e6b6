#include "scenes/battle/BattleScene.hpp"

#include "battle/FoughtBattle.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/missions/MissionManager.hpp"
#include "scenes/story/StoryFunction.hpp"
#include "shell/dialogs/OpenDialog.hpp"

namespace {

BattleResultForZephykApi ToApi(BattleManager::Result result) {
    using enum BattleManager::Result;
    return result == Win    ? BattleResultForZephykApi::Win
           : result == Lose ? BattleResultForZephykApi::Lose
           : result == Draw ? BattleResultForZephykApi::Draw
                            : BattleResultForZephykApi::Unjust;
}

}

void Battle::BeforeLoad(Callback loadEvent) {
    if (!BattleManager::IsExist()) {
        Log("battle", "there is none");
        SceneBase::BeforeLoad(std::move(loadEvent));
        return SceneRoot::Instance()->ForceHomeBack();
    }
    battle = BattleManager::Instance();
    battle->GetGameObject().SetParent(*sceneObject);
    Instantiate(cards, *sceneObject);
    battle->onTerminateBattle.Add(Bound(this, [this] { StartCoroutine(BattleEndProc()); }));
    battle->StartBattleFlow();
    StartCoroutine(WaitBattleReady(std::move(loadEvent)));
}

/// Nothing is seen of the battle before its first phases are over.
Routine Battle::WaitBattleReady(Callback loadEvent) {
    while (battle && !battle->isBattleStart)
        co_yield NextFrame;
    SceneBase::BeforeLoad(std::move(loadEvent));
}

Routine Battle::BattleEndProc() {
    const FoughtBattle fought = FoughtBattle::Of(*battle);
    BattleResultStory::Input input{.result = ToApi(battle->battleResult)};
    co_yield MissionManager::Instance()->BattleRequest(
        fought, Bound(this, [&input](std::int32_t pages) { input.missionUploadPageCnt = pages; }));
    if (fought.IsWon())
        input.challenges = StoryFunction::GetChallengeResult(fought);
    // This scene is gone before the next one comes.
    while (!ChangeTo<BattleResultStory>(Free([input](BattleResultStory& scene) { scene.Setup(input); }),
                                        BattleResultStory::TAG, SceneRoot::SceneChangeProductionType::Fade))
        co_yield NextFrame;
}

void Battle::Dispose() {
    if (battle)
        Application::Current().GetObjects().Destroy(battle->GetGameObject());
    SceneBase::Dispose();
}
