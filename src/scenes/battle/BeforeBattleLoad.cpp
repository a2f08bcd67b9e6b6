#include "scenes/battle/BeforeBattleLoad.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/Template.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "shell/framework/Claim.hpp"
#include "shell/widgets/ShowProgress.hpp"

void BeforeBattleLoad::BeforeLoad(Callback loadEvent) {
    ShowProgress(*commonGage, *commonProgressText, 0);
    ShowTip();
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void BeforeBattleLoad::DoneStart() {
    SceneBase::DoneStart();
    if (!battleSetting.playerTeam.battleCharacters.empty()) // else somebody only looks at the screen
        StartCoroutine(LoadProc());
}

Routine BeforeBattleLoad::LoadProc() {
    const Claim awake(Application::Current().GetDevice().wakeHolds);
    if (BattleManager::IsExist()) // its scene never came
        Application::Current().GetObjects().DestroyImmediate(BattleManager::Instance()->GetGameObject());
    // Outlives this scene: the battle's own takes it over.
    const Ref<BattleManager> battle =
        &Instantiate(Template<BattleManager>{"Battle"}, SceneRoot::Instance()->GetGameObject());
    battle->SetBattleSetting(std::move(battleSetting));
    const RoutineHandle building = battle->StartCoroutine(battle->Initialize());
    const auto fighters = float(battle->playerTeam->teamInfo.battleCharacters.size() +
                                battle->enemyTeam->teamInfo.battleCharacters.size());
    constexpr float SPEED = 5; // of the gauge, in its lengths a second
    for (float shown = 0; shown < 1;) {
        const bool isReady = !building->KeepWaiting();
        const auto built = float(battle->playerTeam->charaList.size() + battle->enemyTeam->charaList.size());
        shown = std::min(shown + SPEED * Clock().DeltaTime(), isReady ? 1 : 0.9f * built / fighters);
        ShowProgress(*commonGage, *commonProgressText, shown);
        co_yield NextFrame;
    }
    if (building->IsFailed()) { // its fault is in the log
        Application::Current().GetObjects().Destroy(battle->GetGameObject());
        co_return SceneRoot::Instance()->ForceHomeBack();
    }
    while (!ChangeTo<Battle>(Free([afterwards = transitionOnTerminateBattle](Battle& scene) {
                                 scene.SetTransitionOnTerminateBattle(afterwards);
                             }),
                             Battle::TAG, SceneRoot::SceneChangeProductionType::Fade))
        co_yield NextFrame;
}
