#include "scenes/battle/BeforeBattleLoad.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/loading/Template.hpp"
#include "engine/math/FreeRandom.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/LostLink.hpp"
#include "shell/chrome/LoadHold.hpp"
#include "shell/chrome/OwnProgress.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/widgets/ShowProgress.hpp"

Routine BeforeBattleLoad::Begin(BattleSetting setting, Callback afterwards) {
    Prepare(setting);
    const auto setUp = [setting, afterwards](BeforeBattleLoad& scene) {
        scene.battleSetting = setting;
        scene.transitionOnTerminateBattle = afterwards;
    };
    co_yield GoTo<BeforeBattleLoad>(setUp, TAG, SceneChangeProductionType::Fade);
}

void BeforeBattleLoad::Prepare(const BattleSetting& setting) {
    const Ref<SceneRoot> root = SceneRoot::Instance();
    root->StartCoroutine(AssetHolderRoot::Instance()->battleHolder->LoadProc(setting));
    root->StartCoroutine(BattlePicture::Prepare(setting));
}

void BeforeBattleLoad::BeforeLoad(Callback loadEvent) {
    commonGageTop->SetActive(!IsOnline());
    onlineGageTop->SetActive(IsOnline());
    playerNameText->SetText(battleSetting.playerTeam.userName);
    enemyNameText->SetText(battleSetting.enemyTeam.userName);
    enemyGage->SetGageValue(0);
    ShowOwn(0);
    tips = Tips(IsOnline() ? Tips::Screen::OnlineBattle : Tips::Screen::Battle);
    ShowTip();
    if (!battleSetting.playerTeam.battleCharacters.empty()) { // else somebody only looks at the screen
        loading = StartCoroutine(LoadProc());
        WatchLink();
    }
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void BeforeBattleLoad::ShowOwn(float progress) {
    playerProgress = progress;
    loadSyncManager->UpdateMyProgress(progress);
    playerGage->SetGageValue(progress);
    ShowProgress(*commonGage, *commonProgressText, progress);
}

/// The computer, which may play in the place of a player, seems to load a little more slowly than this one.
Routine BeforeBattleLoad::ShowEnemy() {
    constexpr float SPEED = 2.5f; // of the gauge, in its lengths a second
    float target = 0, wait = 0;
    for (float shown = 0; shown < 1; enemyGage->SetGageValue(shown)) {
        co_yield NextFrame;
        const float passed = Clock().DeltaTime();
        wait -= passed;
        if (battleSetting.spec.isNetwork) {
            target = loadSyncManager->EnemyProgress();
        } else if (wait <= 0) {
            target = playerProgress;
            wait = FreeRandom::Next(0.5f, 1.0f);
        }
        shown = std::min(target, shown + SPEED * passed);
    }
}

Routine BeforeBattleLoad::LosePatience() {
    constexpr float LONGEST = 120; // seconds
    co_yield Seconds{LONGEST};
    const Ref<PeerNetworkManager> link = PeerNetworkManager::Instance();
    if (link && link->IsConnected() && networkStep < NetworkStep::SyncEnd)
        link->ForceDisconnect(PeerNetworkManager::ErrorType::NoneResponseError);
}

/// Both are ready, know it of each other, and have seen it.
Routine BeforeBattleLoad::MeetEnemy(RoutineHandle gauge) {
    if (battleSetting.spec.isNetwork)
        StartCoroutine(LosePatience());
    co_yield gauge;
    if (battleSetting.spec.isNetwork) {
        networkStep = NetworkStep::LoadSync;
        while (!loadSyncManager->IsSyncEnd())
            co_yield NextFrame;
        networkStep = NetworkStep::Syncing;
        syncManager->Initialize(Sync6_3Manager::Loading);
        syncManager->SetReady();
        while (!syncManager->IsSyncEnd())
            co_yield NextFrame;
        PeerNetworkManager::Instance()->SetDafaultP2PDisconnected(); // there is a battle now, for both
    }
    NoteBegun();
    networkStep = NetworkStep::SyncEnd;
    co_yield Seconds{1};
}

/// Until its result is told. Nobody hears of a battle that never got here, nor of one that counts for nothing.
void BeforeBattleLoad::NoteBegun() const {
    if (transitionOnTerminateBattle)
        return;
    const Zephyk::Api::SessionInfo& session = UserDataRoot::Instance()->sessionInfo;
    LocalSaveData& saved = Saves();
    if (battleSetting.isFriendBattle()) {
        saved.friendData.SetSessionKey(session.sessionKey.value.Text());
        saved.friendData.Save();
    } else {
        saved.onlineData.SetSession(session);
        saved.onlineData.Save();
    }
}

/// What goes wrong is in the log. Then there is no battle, for nobody.
Routine BeforeBattleLoad::LoadProc() {
    const bool isBuilt = co_yield BuildProc();
    if (isBuilt)
        co_return;
    if (IsOnline())
        co_yield LostLink::GoBack(battleSetting.onlineBattleType, battleSetting.friendBattleType);
    else
        SceneRoot::Instance()->ForceHomeBack();
}

Routine BeforeBattleLoad::BuildProc() {
    const LoadHold load;
    const OwnProgress own;
    if (battleSetting.spec.isNetwork) {
        networkStep = NetworkStep::LoadingStart;
        loadSyncManager->Initialize();
        loadSyncManager->SetReady();
    }
    const RoutineHandle enemyGauge = IsOnline() ? StartCoroutine(ShowEnemy()) : nullptr;
    const Ref<BattleManager> battle =
        &Instantiate(Template<BattleManager>{"Battle"}, SceneRoot::Instance()->GetGameObject());
    // Outlives this scene, for the battle's own takes it over. It goes with whatever keeps that one from coming.
    const auto untaken = std::make_shared<Finally>([battle] {
        if (!battle || battle->GetGameObject().GetInParent<Battle>())
            return;
        if (battle->battleSetting.spec.isNetwork && PeerNetworkManager::IsExist())
            PeerNetworkManager::Instance()->CancelMatching(); // else the other player waits for this one
        Application::Current().GetObjects().Destroy(battle->GetGameObject());
    });
    battle->SetBattleSetting(battleSetting);
    if (!BattleHolder::IsOfApp(battleSetting))
        co_yield AssetHolderRoot::Instance()->battleHolder->LoadConditionIconsProc();
    const Ref<HudController> interface = &Instantiate(hud, battle->GetGameObject());
    const RoutineHandle building = battle->StartCoroutine(battle->Initialize());
    co_yield BattlePicture::Prepare(battle->battleSetting);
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
        ShowOwn(shown);
        co_yield NextFrame;
    }
    if (building->IsFailed())
        throw std::runtime_error("the battle can't be built");
    networkStep = NetworkStep::LoadingEnd;
    while (!IsUsable()) // it is still coming
        co_yield NextFrame;
    if (IsOnline())
        co_yield MeetEnemy(enemyGauge);
    const auto setUp = [untaken, afterwards = transitionOnTerminateBattle](Battle& scene) {
        scene.SetTransitionOnTerminateBattle(afterwards);
    };
    co_yield GoTo<Battle>(setUp, Battle::TAG, SceneChangeProductionType::Fade);
}
