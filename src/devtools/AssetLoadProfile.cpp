#include "devtools/AssetLoadProfile.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/MasterDataManager.hpp"
#include "data/master/FindRow.hpp"
#include "devtools/DeveloperState.hpp"
#include "engine/core/FrameClock.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>
#include <cmath>

using BattleCheck::CheckedBattle;
using BattleCheck::CheckedTeam;
using BattleCheck::DebugCharacter;

namespace {

std::string NamesOf(const std::vector<DebugCharacter>& characters) {
    std::string names;
    for (const DebugCharacter& character : characters)
        if (character.IsKnown())
            names +=
                (names.empty() ? "" : ":") + CharacterParameterGenerator::Property(character._id)->character_asset_name;
    return names;
}

std::string PartyText(const std::string& side, const CheckedTeam& team) {
    return side + "\n" + NamesOf(team.battleCharacters) + "\n" + NamesOf(team.backupCharacters);
}

Routine ReturnProc(bool isContinuous) {
    return GoTo<AssetLoadProfile>(
        [isContinuous](AssetLoadProfile& profile) { profile.continuousToggle->SetIsOn(isContinuous); },
        AssetLoadProfile::TAG, SceneChangeProductionType::Fade);
}

}

void AssetLoadProfile::SetUpScene() {
    SceneBase::SetUpScene();
    GeneralRoot::Instance()->StopBgm();
    battleSetting =
        DeveloperState::Instance().Restore<CheckedBattle>(CheckedBattle::KEY).value_or(CheckedBattle::AnyTwoTeams());
    stages.clear();
    backgroundSelect->options.clear();
    for (const stage_master& stage : stage_master::data()) {
        stages.push_back(stage.battle_stage_id);
        backgroundSelect->options.push_back(CheckedBattle::DescribeStage(stage));
    }
    stories = {-1};
    storySelect->options = {"Story"};
    for (const story_party& party : story_party::data())
        if (const auto battle = FindRow(&story_master::enemy_story_party_id, party.story_party_id)) {
            const auto [title, subtitle] = BattleCheck::StoryBattleTitle::Of(*battle);
            stories.push_back(battle->story_master_id);
            storySelect->options.push_back(Format("{0:D8}: {1} {2}", {party.story_party_id, title, subtitle}));
        }
    backgroundSelect->SetValue(int(std::ranges::find(stages, battleSetting.stage.id) - stages.begin()) %
                               int(stages.size()));
    battleSetting.stage.id = stages.at(std::size_t(backgroundSelect->Value()));
    storySelect->SetValue(0);
    completeText->SetText("");
    continuousNoticeText->GetGameObject().SetActive(false);
    ShowSetting();
}

void AssetLoadProfile::DoneStart() {
    SceneBase::DoneStart();
    if (continuousToggle->IsOn())
        pendingStart = StartCoroutine(ContinuousStartProc());
}

/// The next load begins after the next visit: whoever switches it on wants to see the screen first.
void AssetLoadProfile::OnContinuousToggleChanged(bool isOn) {
    if (isOn || !pendingStart)
        return;
    StopCoroutine(pendingStart);
    continuousNoticeText->GetGameObject().SetActive(false);
}

Routine AssetLoadProfile::ContinuousStartProc() {
    continuousNoticeText->GetGameObject().SetActive(true);
    co_yield Seconds{continuousLoadStartTime};
    continuousNoticeText->GetGameObject().SetActive(false);
    OnLoadStart();
}

void AssetLoadProfile::ShowSetting() const {
    playerPartyText->SetText(PartyText("Player", battleSetting.playerTeam));
    enemyPartyText->SetText(PartyText("Enemy", battleSetting.enemyTeam));
    stageText->SetText("Stage:" + std::to_string(battleSetting.stage.id));
}

void AssetLoadProfile::OnBackgroundValueChanged(int option) {
    battleSetting.stage.id = stages.at(std::size_t(option));
    ShowSetting();
}

void AssetLoadProfile::OnStoryValueChanged(int option) {
    if (const auto battle = story_master::GetData(stories.at(std::size_t(option))))
        battleSetting.TakeTeams(*battle);
    ShowSetting();
}

std::string AssetLoadProfile::FindFault() const {
    if (!battleSetting.playerTeam.CanFight())
        return "自分のパーティに闘士がいません。\n[Player]から闘士を1名以上を選んでください。";
    if (!battleSetting.enemyTeam.CanFight())
        return "相手のパーティに闘士がいません。\n[Enemy]から闘士を1名以上を選んでください。";
    return {};
}

void AssetLoadProfile::OnLoadStart() {
    Start(BattleSetting::Mode::AssetProfile, 0);
}

void AssetLoadProfile::OnTutorialModeLoadStart() {
    Start(BattleSetting::Mode::Tutorial, BattleSetting::NewUserTutorial_1);
}

void AssetLoadProfile::Start(BattleSetting::Mode mode, std::int32_t modeParam) {
    if (starting && starting->KeepWaiting())
        return;
    if (const std::string fault = FindFault(); !fault.empty()) {
        OpenDialog<CommonDialog>([fault](CommonDialog& dialog) { dialog.SetupNotice(fault); });
        return;
    }
    battleSetting.spec.mode = mode;
    battleSetting.spec.modeParam = modeParam;
    DeveloperState::Instance().Store(CheckedBattle::KEY, battleSetting);
    starting = StartCoroutine(StartProc());
}

/// The guided battle goes as a new player has it, whatever the battle checker was set to.
BattleSetting AssetLoadProfile::MakeSetting() const {
    const BattleCheck::EquipSettings none;
    const std::int32_t seed = NewRandomSeed();
    const CheckedBattle::Spec& spec = battleSetting.spec;
    const bool isGuided = spec.mode == BattleSetting::Mode::Tutorial;
    return {.playerTeam = battleSetting.playerTeam.ToTeamInfo(none.playerEquips, seed),
            .enemyTeam = battleSetting.enemyTeam.ToTeamInfo(none.enemyEquips, seed + 1),
            .stage = {.id = battleSetting.stage.id},
            .spec = {.mode = spec.mode,
                     .modeParam = spec.modeParam,
                     .lastTurn = isGuided ? -1 : spec.lastTurn,
                     .timeLimit = isGuided ? -1 : spec.timeLimit,
                     .supplyCosmo = isGuided ? MasterDataManager::SettingNumber("story_supply_cosmo") : 0,
                     .hasIntroAction = isGuided}};
}

Routine AssetLoadProfile::StartProc() {
    const BattleSetting setting = MakeSetting();
    const Callback afterwards = Free(
        [isContinuous = continuousToggle->IsOn()] { SceneRoot::Instance()->StartCoroutine(ReturnProc(isContinuous)); });
    co_yield BeforeBattleLoad::Begin(setting, afterwards);
}

void AssetLoadProfile::StopWatchLoad() {
    if (!watching || !watching->KeepWaiting())
        watching = StartCoroutine(StopWatchProc());
}

Routine AssetLoadProfile::StopWatchProc() {
    const double startTime = Clock().UnscaledTime();
    const auto show = [this, startTime](const char* format) {
        completeText->SetText(Format(format, {std::ceil((Clock().UnscaledTime() - startTime) * 100) / 100}));
    };
    BattleHolder& holder = *AssetHolderRoot::Instance()->battleHolder;
    const RoutineHandle loading = StartCoroutine(holder.LoadProc(MakeSetting()));
    while (loading->KeepWaiting()) {
        show("Loading:{0}sec");
        co_yield NextFrame;
    }
    show("Complete:{0}sec");
    holder.DisposeAll(true);
}

void AssetLoadProfile::ClearAssetBundle() {
    AssetLoader& loader = *AssetHolderRoot::Instance()->loader;
    loader.DisposePoolAssetBundle();
    StartCoroutine(loader.UnloadAsset());
}

void AssetLoadProfile::SceneReset() {
    TapTo(TAG);
}

void AssetLoadProfile::CacheClear() {
    AssetHolderRoot::Instance()->loader->AssetBundleCacingClear();
    SceneReset();
}
