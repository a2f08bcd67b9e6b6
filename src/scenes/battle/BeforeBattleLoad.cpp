#include "scenes/battle/BeforeBattleLoad.hpp"

#include "assets/AssetHolderRoot.hpp"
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

Routine BeforeBattleLoad::Begin(BattleSetting setting, Callback afterwards) {
    Prepare(setting);
    while (!ChangeTo<BeforeBattleLoad>(Free([setting, afterwards](BeforeBattleLoad& scene) {
                                           scene.battleSetting = setting;
                                           scene.transitionOnTerminateBattle = afterwards;
                                       }),
                                       TAG, SceneRoot::SceneChangeProductionType::Fade))
        co_yield NextFrame;
}

void BeforeBattleLoad::Prepare(const BattleSetting& setting) {
    const Ref<SceneRoot> root = SceneRoot::Instance();
    root->StartCoroutine(AssetHolderRoot::Instance()->battleHolder->LoadProc(setting));
    root->StartCoroutine(BattlePicture::MakeModels(setting));
}

void BeforeBattleLoad::BeforeLoad(Callback loadEvent) {
    ShowProgress(*commonGage, *commonProgressText, 0);
    ShowTip();
    if (!battleSetting.playerTeam.battleCharacters.empty()) { // else somebody only looks at the screen
        loading = StartCoroutine(LoadProc());
        WatchLink();
    }
    SceneBase::BeforeLoad(std::move(loadEvent));
}

Routine BeforeBattleLoad::LoadProc() {
    const Claim awake(Application::Current().GetDevice().wakeHolds);
    if (BattleManager::IsExist()) // its scene never came
        Application::Current().GetObjects().DestroyImmediate(BattleManager::Instance()->GetGameObject());
    // Outlives this scene: the battle's own takes it over.
    const Ref<BattleManager> battle =
        &Instantiate(Template<BattleManager>{"Battle"}, SceneRoot::Instance()->GetGameObject());
    battle->SetBattleSetting(battleSetting);
    const RoutineHandle building = battle->StartCoroutine(battle->Initialize());
    co_yield BattlePicture::MakeModels(battle->battleSetting);
    Instantiate(picture, battle->GetGameObject()).Wait();
    const auto fighters = float(battle->playerTeam->teamInfo.battleCharacters.size() +
                                battle->enemyTeam->teamInfo.battleCharacters.size());
    constexpr float SPEED = 8; // of the gauge, in its lengths a second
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
    Instantiate(hud, battle->GetGameObject());
    while (!IsUsable()) // it is still coming
        co_yield NextFrame;
    if (battle->battleSetting.spec.isNetwork)
        PeerNetworkManager::Instance()->SetDafaultP2PDisconnected();
    while (!ChangeTo<Battle>(Free([afterwards = transitionOnTerminateBattle](Battle& scene) {
                                 scene.SetTransitionOnTerminateBattle(afterwards);
                             }),
                             Battle::TAG, SceneRoot::SceneChangeProductionType::Fade))
        co_yield NextFrame;
}
