#pragma once

#include "battle/peer/LoadSyncManager.hpp"
#include "battle/peer/Sync6_3Manager.hpp"
#include "engine/core/Routine.hpp"
#include "engine/loading/Template.hpp"
#include "graphics/stage/BattlePicture.hpp"
#include "hud/HudController.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "scenes/startup/Tips.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Builds the battle, its picture and its interface while the player reads tips: each tap shows another one. Against
/// another player there are two gauges, and both battles begin together.
class BeforeBattleLoad : public SceneBase {
public:
    static constexpr const char* TAG = "BeforeBattleLoad";

    Ref<TextExpansion> tipsTitle, tipsText, commonProgressText;
    Ref<CommonGage> commonGage;
    Ref<GameObject> commonGageTop, onlineGageTop; // one of them is shown
    Ref<CommonGage> playerGage, enemyGage;
    Ref<TextExpansion> playerNameText, enemyNameText;
    Ref<LoadSyncManager> loadSyncManager;
    Ref<Sync6_3Manager> syncManager;
    Ref<ButtonExpansion> touch; // the whole screen
    Template<BattlePicture> picture{"BattlePicture"};
    Template<HudController> hud{"BattleHud"};
    FIELDS_OF(SceneBase, tipsTitle, tipsText, commonProgressText, commonGage, commonGageTop, onlineGageTop, playerGage,
              enemyGage, playerNameText, enemyNameText, loadSyncManager, syncManager, touch, picture, hud)
    OPERATIONS(ShowTip)

    /// Opens this screen for a battle, and ends once it is on its way. What somebody wants to do after the battle takes
    /// the place of its result.
    static Routine Begin(BattleSetting setting, Callback afterwards = {});
    /// Whoever knows what is coming may begin to load it while the player still looks at something else.
    static void Prepare(const BattleSetting& setting);

    void BeforeLoad(Callback loadEvent) override;

    void ShowTip() { tips.ShowNext(*tipsTitle, *tipsText); }

private:
    /// How far the other player is, which he reads in the code of an error.
    enum class NetworkStep { NOP, LoadingStart, LoadingEnd, LoadSync, Syncing, SyncEnd };

    bool IsOnline() const { return battleSetting.spec.mode == BattleSetting::Mode::Online; }
    void ShowOwn(float progress);
    Routine ShowEnemy();
    Routine LosePatience();
    Routine MeetEnemy(RoutineHandle gauge);
    void NoteBegun() const;
    Routine LoadProc();
    Routine BuildProc();
    void WatchLink();
    Routine LostLinkProc(PeerNetworkManager::ErrorType error, bool isLocalCause);

    NetworkStep networkStep = NetworkStep::NOP;
    float playerProgress = 0;
    RoutineHandle loading;
    BattleSetting battleSetting;
    Callback transitionOnTerminateBattle;
    Tips tips{Tips::Screen::Battle};
};
