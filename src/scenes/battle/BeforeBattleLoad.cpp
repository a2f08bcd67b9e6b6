#include "scenes/battle/BeforeBattleLoad.hpp"

#include "assets/PercentText.hpp"
#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/master/SettingGroup.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/loading/Template.hpp"
#include "engine/math/FreeRandom.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/story/StoryFunction.hpp"
#include "shell/dialogs/OpenDialog.hpp"

#include <algorithm>

void BeforeBattleLoad::BeforeLoad(Callback loadEvent) {
    ShowProgress(0);
    ShowTip();
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void BeforeBattleLoad::DoneStart() {
    SceneBase::DoneStart();
    if (!battleSetting.playerTeam.battleCharacters.empty()) // else somebody only looks at the screen
        StartCoroutine(LoadProc());
}

void BeforeBattleLoad::FillTips() {
    for (const tips_master& tip : tips_master::data())
        if (tip.type == 0 &&
            (tip.show_flag == 1 || (tip.show_flag == 2 && StoryFunction::IsInPeriod(tip.begin_date, tip.end_date))))
            tips.push_back(tips_master::GetData(tip.id));
    for (std::size_t i = 1; i < tips.size(); i++)
        std::swap(tips[i], tips[std::size_t(FreeRandom::Next(0, int(i) + 1))]);
    std::ranges::stable_partition(tips, [](const auto& tip) { return tip->priority != 1; });
}

/// None comes again before all have been shown.
void BeforeBattleLoad::ShowTip() {
    if (tips.empty())
        FillTips();
    if (tips.empty())
        return;
    const std::int32_t id = tips.back()->localize_id;
    tips.pop_back();
    tipsTitle->SetText(LanguageMasterData::GetLocalizeText(Format("TPT_{0:D4}", {id})));
    tipsText->SetText(LanguageMasterData::GetLocalizeText(Format("TIP_{0:D4}", {id})));
}

void BeforeBattleLoad::ShowProgress(float progress) {
    commonGage->SetGageValue(progress);
    commonProgressText->SetText(PercentText(progress));
}

Routine BeforeBattleLoad::LoadProc() {
    if (BattleManager::IsExist()) // its scene never came
        Application::Current().GetObjects().DestroyImmediate(BattleManager::Instance()->GetGameObject());
    // Outlives this scene: the battle's own takes it over.
    const Ref<BattleManager> battle =
        &Instantiate(Template<BattleManager>{"Battle"}, SceneRoot::Instance()->GetGameObject());
    battle->SetBattleSetting(std::move(battleSetting));
    const RoutineHandle building = battle->StartCoroutine(battle->Initialize());
    const auto fighters = float(battle->playerTeam->teamInfo.battleCharacters.size() +
                                battle->enemyTeam->teamInfo.battleCharacters.size());
    constexpr float SPEED = 2.5f; // of the gauge, in its lengths a second
    for (float shown = 0; shown < 1;) {
        const bool isReady = !building->KeepWaiting();
        const auto built = float(battle->playerTeam->charaList.size() + battle->enemyTeam->charaList.size());
        shown = std::min(shown + SPEED * Clock().DeltaTime(), isReady ? 1 : 0.9f * built / fighters);
        ShowProgress(shown);
        co_yield NextFrame;
    }
    if (building->IsFailed()) { // its fault is in the log
        Application::Current().GetObjects().Destroy(battle->GetGameObject());
        co_return SceneRoot::Instance()->ForceHomeBack();
    }
    SceneRoot::Instance()->ChangeInstantScene(Battle::TAG, {}, {}, SceneRoot::SceneChangeProductionType::Fade);
}
