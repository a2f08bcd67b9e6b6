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
#include "shell/chrome/OwnProgress.hpp"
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
    const OwnProgress own;
    const Ref<BattleManager> battle =
        &Instantiate(Template<BattleManager>{"Battle"}, SceneRoot::Instance()->GetGameObject());
    // Outlives this scene, for the battle's own takes it over. It goes with whatever keeps that one from coming.
    const auto untaken = std::make_shared<Finally>([battle] {
        if (battle && !battle->GetGameObject().GetInParent<Battle>())
            Application::Current().GetObjects().Destroy(battle->GetGameObject());
    });
    battle->SetBattleSetting(battleSetting);
    const Ref<HudController> interface = &Instantiate(hud, battle->GetGameObject());
    const RoutineHandle building = battle->StartCoroutine(battle->Initialize());
    co_yield BattlePicture::MakeModels(battle->battleSetting);
    Instantiate(picture, battle->GetGameObject()).Wait();
    const auto fighters = float(battle->playerTeam->teamInfo.battleCharacters.size() +
                                battle->enemyTeam->teamInfo.battleCharacters.size());
    constexpr float SPEED = 8; // of the gauge, in its lengths a second
    constexpr float ASSETS = 0.7f, FIGHTERS = 0.2f;
    for (float shown = 0; shown < 1;) {
        const bool isReady = !building->KeepWaiting() && interface->IsBuilt();
        const auto built = float(battle->playerTeam->charaList.size() + battle->enemyTeam->charaList.size());
        const float loaded =
            ASSETS * AssetHolderRoot::Instance()->battleHolder->LoadedShare() + FIGHTERS * built / fighters;
        shown = std::max(shown, std::min(shown + SPEED * Clock().DeltaTime(), isReady ? 1 : loaded));
        ShowProgress(*commonGage, *commonProgressText, shown);
        co_yield NextFrame;
    }
    if (building->IsFailed()) // its fault is in the log
        co_return SceneRoot::Instance()->ForceHomeBack();
    while (!IsUsable()) // it is still coming
        co_yield NextFrame;
    if (battle->battleSetting.spec.isNetwork)
        PeerNetworkManager::Instance()->SetDafaultP2PDisconnected();
    while (!ChangeTo<Battle>(Free([untaken, afterwards = transitionOnTerminateBattle](Battle& scene) {
                                 scene.SetTransitionOnTerminateBattle(afterwards);
                             }),
                             Battle::TAG, SceneRoot::SceneChangeProductionType::Fade))
        co_yield NextFrame;
}
