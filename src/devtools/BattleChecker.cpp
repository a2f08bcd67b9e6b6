#include "devtools/BattleChecker.hpp"

#include "battle/BattleManager.hpp"
#include "battle/ai/AIGraph.hpp"
#include "battle/peer/MatchingManager.hpp"
#include "battle/peer/NetworkBattleLog.hpp"
#include "battle/peer/OnlineLink.hpp"
#include "battle/replay/BattleRecorder.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "devtools/DebugBattleRecord.hpp"
#include "devtools/DebugCharacterSelectViewer.hpp"
#include "devtools/DebugEquipSelectorScene.hpp"
#include "engine/Application.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/text/ParseNumber.hpp"
#include "graphics/stage/GeneralStage.hpp"
#include "hud/PauseButtonViewManager.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/battle/FoughtBattle.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/menu/OptionScene.hpp"
#include "shell/chrome/ConnectingView.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

using BattleCheck::CheckedBattle;
using BattleCheck::CheckedTeam;
using BattleCheck::EquipSettings;
using ReplayMode = ReplayInfo::ReplayMode;

namespace {

constexpr const char *EquipSettingsKey = "BattleChecker.EquipSettings",
                     *RankBonusSettingKey = "BattleChecker.RankBonus";
constexpr int DEFAULT_LIMIT = 1; // the option after "none"; then come the numbers from 1 on

/// "無限" is stored as -1, "既定" as 0.
void FillLimits(Dropdown& list, const std::string& name, int most, std::int32_t value) {
    list.options = {name + "無限", name + "既定"};
    for (int number = 1; number <= most; number++)
        list.options.push_back(name + std::to_string(number));
    list.SetValue(value + 1);
}

int OptionOf(const std::vector<std::int32_t>& ids, std::int32_t id) {
    const auto found = std::ranges::find(ids, id);
    return found == ids.end() ? 0 : int(found - ids.begin());
}

/// The computers that the tables know, or other computers.
std::vector<std::string> Computers() {
    std::set<std::string> names;
    for (const story_party& party : story_party::data())
        names.insert(party.story_party_ai_asset_name);
    for (const character_spec_master_novir& character : character_spec_master_novir::data())
        names.insert(character.auto_ai_asset_name);
    for (const AIConfig::AISwitchData& graph : Asset<AIConfig>::Load("ai/AIConfig")->AISwitchTable)
        names.insert(graph.Name);
    std::erase_if(names, [](const std::string& name) { return name.empty() || name == "null" || name == "-1"; });
    return {names.begin(), names.end()};
}

/// Outlives the screens, as a battle needs it.
BattleRecorder& Recorder() {
    if (!BattleRecorder::Instance())
        SceneRoot::Instance()->GetGameObject().AddChild("recorder").Add<BattleRecorder>();
    return *BattleRecorder::Instance();
}

Routine ReturnProc(bool isContinuous) {
    const auto setUp = [isContinuous](BattleChecker& checker) {
        if (isContinuous)
            checker.SetContinuousPlay();
    };
    return GoTo<BattleChecker>(setUp, BattleChecker::TAG, SceneChangeProductionType::Fade);
}

}

void BattleChecker::SetUpScene() {
    SceneBase::SetUpScene();
    GeneralRoot::Instance()->StopBgm();
    RestoreBattleSetting();
    ListStories();
    FillLists();
    ShowTeams();
    battleStatsRecord->GetGameObject().SetActive(!DeveloperState::Instance().PlayerBattleResultData().empty());
}

void BattleChecker::DoneStart() {
    SceneBase::DoneStart();
    if (continuousPlay->IsOn())
        BattleStart();
}

void BattleChecker::RestoreBattleSetting() {
    const DeveloperState& state = DeveloperState::Instance();
    battleSetting = state.Restore<CheckedBattle>(CheckedBattle::KEY).value_or(CheckedBattle::AnyTwoTeams());
    equipSettings = state.Restore<EquipSettings>(EquipSettingsKey).value_or(EquipSettings());
    if (!equipSettings.IsWhole())
        equipSettings = {};
}

void BattleChecker::StoreBattleSetting() const {
    DeveloperState::Instance().Store(CheckedBattle::KEY, battleSetting);
    DeveloperState::Instance().Store(EquipSettingsKey, equipSettings);
    DeveloperState::Instance().Store(RankBonusSettingKey, rankBonus->Value());
}

void BattleChecker::DeleteBattleSetting() {
    DeveloperState::Instance().Store(CheckedBattle::KEY, CheckedBattle());
    DeveloperState::Instance().Delete(EquipSettingsKey);
    DeveloperState::Instance().Delete(RankBonusSettingKey);
}

void BattleChecker::ListStories() {
    storyIdList = {{-1, 0}};
    std::set<std::int32_t> allies;
    std::map<std::int32_t, std::int32_t> battlesWith;
    for (const story_master& battle : story_master::data())
        allies.insert(battle.ally_story_party_id);
    for (const story_party& party : story_party::data())
        if (!allies.contains(party.story_party_id))
            storyIdList.push_back({party.story_party_id, 0});
    for (const story_master& battle : story_master::data())
        if (const std::int32_t earlier = battlesWith[battle.enemy_story_party_id]++; earlier > 0)
            storyIdList.push_back({battle.enemy_story_party_id, earlier});
    storyList->IconSetting(int(storyIdList.size()));
    storyList->ItemSetup();
}

/// Those that the player has. A battle takes nothing from the choice: his characters have all of them anyway.
void BattleChecker::ListRankBonuses() {
    rankBonus->options = {Localized("CMN_0172") + " : " + Localized("CMN_0182")};
    for (const auto& [group, bonuses] : Player().characterBonus.BonusMap())
        if (!bonuses.empty() && character_scene_master::GetData(group)) // the others have no members yet, nor a name
            rankBonus->options.push_back(CharacterFunction::GetCharacterGroupName(group));
    const int stored = DeveloperState::Instance().Restore<int>(RankBonusSettingKey).value_or(0);
    rankBonus->SetValue(std::clamp(stored, 0, int(rankBonus->options.size()) - 1));
}

void BattleChecker::FillLists() {
    ListRankBonuses();
    const CheckedBattle::Spec& spec = battleSetting.spec;
    stages.clear();
    backgroundSelect->options.clear();
    for (const stage_master& stage : stage_master::data()) {
        stages.push_back(stage.battle_stage_id);
        backgroundSelect->options.push_back(CheckedBattle::DescribeStage(stage));
    }
    backgroundSelect->SetValue(OptionOf(stages, battleSetting.stage.id));
    winLoseSelect->options = {"クリア条件:通常", "クリア条件:敵全滅", "クリア条件:生き残り", "クリア条件:敵体力%"};
    sharpenRate->options.clear();
    for (int percent = 0; percent <= 100; percent += 10)
        sharpenRate->options.push_back(std::to_string(percent) + "%");
    targets.clear();
    sharpenCharaID->options.clear();
    for (const auto& row : DataBaseRoot::Instance()->MasterData->DebugCharacterProperyList()) {
        targets.push_back(row->character_id);
        sharpenCharaID->options.push_back(row->character_asset_name);
    }
    survivalTime->options.clear();
    for (int turn = 1; turn <= 99; turn++)
        survivalTime->options.push_back(std::to_string(turn) + "ターンまで生き残る");
    FillLimits(*lastTurnField, "最終ターン:", 99, spec.lastTurn);
    FillLimits(*timeLimitField, "入力時間:", 59, spec.timeLimit);
    tutorialMode->options = {"チュートリアル:-----", "NOVIR 強制１", "NOVIR 強制２", "バトル指南"};
    tutorialMode->SetValue(spec.mode == BattleSetting::Mode::Tutorial ? spec.modeParam : 0);
    AIField->options = {"AI:既定"};
    for (const std::string& name : Computers())
        AIField->options.push_back("AI:" + name);
    artsPreviewMode->options = {"プレビュー:-----", "プレビュー:SSA A", "プレビュー:SSA B", "プレビュー:SSA C"};
    replayMode->options = {"リプレイ:-----", "リプレイ:記録", "リプレイ:再生", "リプレイ:復元"};
    replayNumber->options = BattleRecorder::GetReplayFileList();
    for (Dropdown* const list : {winLoseSelect.Get(), sharpenRate.Get(), sharpenCharaID.Get(), survivalTime.Get(),
                                 AIField.Get(), artsPreviewMode.Get(), replayMode.Get(), replayNumber.Get()})
        list->SetValue(0);
    introActionToggle->SetIsOn(spec.hasIntroAction);
    introBossToggle->SetIsOn(spec.hasIntroBoss);
    networkToggle->SetIsOn(spec.isNetwork);
    storyIdField->SetText(std::to_string(spec.storyId));
    ShowRowsOfChoices();
}

void BattleChecker::ShowRowsOfChoices() {
    using Conditions = SWinLossCondition::Conditions;
    const auto condition = Conditions(winLoseSelect->Value());
    sharpenRate->GetGameObject().SetActive(condition == Conditions::Sharpen);
    sharpenCharaID->GetGameObject().SetActive(condition == Conditions::Sharpen);
    survivalTime->GetGameObject().SetActive(condition == Conditions::Survival);
    for (const Ref<InputField>& parameter : AIParams)
        parameter->GetGameObject().SetActive(AIField->Value() > 0);
    replayNumber->GetGameObject().SetActive(ReplayMode(replayMode->Value()) == ReplayMode::Play);
}

/// The least must not lie above the most: the other one follows.
void BattleChecker::OnAIParamChanged(int changed) {
    static constexpr std::array<std::pair<std::int32_t, std::int32_t>, 3> LIMITS{{{50, 1000}, {50, 1000}, {0, 100}}};
    const auto read = [this](std::size_t index) {
        const auto [least, most] = LIMITS[index];
        return std::clamp(TryParseNumber<std::int32_t>(AIParams[index]->GetText()).value_or(0), least, most);
    };
    const auto index = std::size_t(changed);
    const std::int32_t value = read(index);
    AIParams[index]->SetText(std::to_string(value));
    if (changed == 0)
        AIParams[1]->SetText(std::to_string(std::max(value, read(1))));
    else if (changed == 1)
        AIParams[0]->SetText(std::to_string(std::min(value, read(0))));
}

void BattleChecker::ShowTeams() const {
    playerPartyMainList->SetText(CheckedTeam::Describe(battleSetting.playerTeam.battleCharacters));
    playerPartySubList->SetText(CheckedTeam::Describe(battleSetting.playerTeam.backupCharacters));
    enemyPartyMainList->SetText(CheckedTeam::Describe(battleSetting.enemyTeam.battleCharacters));
    enemyPartySubList->SetText(CheckedTeam::Describe(battleSetting.enemyTeam.backupCharacters));
    const bool canFight = battleSetting.playerTeam.CanFight() && battleSetting.enemyTeam.CanFight();
    startBattleButton->GetButtonImage()->color = canFight ? Color{1, 1, 1} : Color{0.5f, 0.5f, 0.5f};
}

void BattleChecker::OnClickSelectCharacter(bool forPlayerTeam) {
    SceneRoot::Instance()->OpenScene(DebugCharacterSelectViewer::TAG, {}, Bound(this, [this, forPlayerTeam] {
                                         const auto& viewer = dynamic_cast<DebugCharacterSelectViewer&>(*PiledScene());
                                         CheckedTeam& team =
                                             forPlayerTeam ? battleSetting.playerTeam : battleSetting.enemyTeam;
                                         if (!viewer.list().empty())
                                             team.Take(viewer.list());
                                         ShowTeams();
                                     }));
}

void BattleChecker::OnClickPlayerEquip(bool forPlayerTeam) {
    OpenDialog<DebugEquipSelectorScene>(Bound(this, [this, forPlayerTeam](DebugEquipSelectorScene& scene) {
        scene.InitializeEquipSettings(forPlayerTeam ? equipSettings.playerEquips : equipSettings.enemyEquips);
    }));
}

void BattleChecker::OnClickStoryListItem(std::int32_t storyMasterId, std::int32_t storyPartyId) {
    storyIdField->SetText(std::to_string(storyMasterId));
    if (const auto party = storyPartyId < 0 ? nullptr : story_party::GetData(storyPartyId))
        battleSetting.enemyTeam = CheckedTeam::OfParty(*party);
    const auto battle = story_master::GetData(storyMasterId);
    if (battle)
        battleSetting.TakeTeams(*battle);
    const bool isLesson = battle && StoryType(battle->story_type) == StoryType::Instruction;
    tutorialMode->SetValue(int(isLesson ? TutorialOption::Lesson : TutorialOption::None));
    ShowTeams();
}

void BattleChecker::OpenOption() {
    OpenDialog<OptionScene>([](OptionScene& options) { options.DebugSetting(); });
}

void BattleChecker::OnClickBattleStats() {
    OpenDialog(DebugBattleRecord::TAG);
}

std::shared_ptr<const story_master> BattleChecker::ChosenStory() const {
    return story_master::GetData(TryParseNumber<std::int32_t>(storyIdField->GetText()).value_or(-1));
}

std::string BattleChecker::FindFault() const {
    if (!battleSetting.playerTeam.CanFight())
        return "自分のパーティに闘士がいません。\n[自分：闘士選択]から闘士を1名以上を選んでください。";
    if (!battleSetting.enemyTeam.CanFight() && !IsOnline())
        return "相手のパーティに闘士がいません。\n[相手：闘士選択]から闘士を1名以上を選んでください。";
    const auto story = ChosenStory();
    const bool isLesson = story && StoryType(story->story_type) == StoryType::Instruction;
    if (TutorialOption(tutorialMode->Value()) == TutorialOption::Lesson && !isLesson)
        return "バトル指南のストーリIDが正しくありません。\n適切なストーリIDを設定してください。";
    return {};
}

void BattleChecker::ReadChoices() {
    const int tutorial = tutorialMode->Value();
    const auto story = ChosenStory();
    battleSetting.stage.id = stages.at(std::size_t(backgroundSelect->Value()));
    battleSetting.spec = {.mode = tutorial > 0 ? BattleSetting::Mode::Tutorial : BattleSetting::Mode::Test,
                          .modeParam = tutorial,
                          .storyId = story ? story->story_master_id : -1,
                          .lastTurn = lastTurnField->Value() - 1,
                          .timeLimit = timeLimitField->Value() - 1,
                          .hasIntroAction = introActionToggle->IsOn(),
                          .hasIntroBoss = introBossToggle->IsOn(),
                          .isNetwork = networkToggle->IsOn()};
}

/// Only for this battle: the next visit begins with the one that the side brings.
void BattleChecker::TakeComputer(TeamInfo& enemy) const {
    if (AIField->Value() == 0)
        return;
    const auto number = [this](std::size_t index) {
        return TryParseNumber<std::int32_t>(AIParams[index]->GetText()).value_or(0);
    };
    const std::string& option = AIField->options[std::size_t(AIField->Value())];
    enemy.aiDataAssetName = option.substr(option.find(':') + 1);
    enemy.aiDataMarrowfallMin = number(0);
    enemy.aiDataMarrowfallMax = number(1);
    enemy.aiDataTimeRateToThink = number(2);
}

void BattleChecker::BattleStart() {
    if (starting && starting->KeepWaiting())
        return;
    const auto refuse = [](const std::string& fault) {
        OpenDialog<CommonDialog>([fault](CommonDialog& dialog) { dialog.SetupNotice(fault); });
    };
    if (ReplayMode(replayMode->Value()) == ReplayMode::Play) {
        if (const std::optional<BattleSetting> recorded = LoadReplay())
            starting = StartCoroutine(ChangeToBattle(*recorded, continuousPlay->IsOn()));
        else
            refuse("リプレイを読み込めませんでした。");
        return;
    }
    if (const std::string fault = FindFault(); !fault.empty())
        return refuse(fault);
    ReadChoices();
    StoreBattleSetting();
    starting = StartCoroutine(StartProc());
}

SWinLossCondition BattleChecker::ChosenCondition() const {
    using Conditions = SWinLossCondition::Conditions;
    const auto condition = Conditions(winLoseSelect->Value());
    constexpr std::int32_t PERMYRIAD_OF_OPTION = 1000;
    if (condition == Conditions::Sharpen)
        return {.conditions = condition,
                .sharpenEnemyId = targets.at(std::size_t(sharpenCharaID->Value())),
                .sharpenHealthRatePermyriad = sharpenRate->Value() * PERMYRIAD_OF_OPTION};
    return {.conditions = condition, .survivalTime = condition == Conditions::Survival ? survivalTime->Value() + 1 : 0};
}

/// A battle of the story brings its rules. Its sides are those that were chosen.
BattleSetting BattleChecker::MakeSetting(std::int32_t boostItemId) const {
    constexpr std::int32_t LAST_KNOWN_CONDITION = 4;
    const auto frame = std::int32_t(Clock().Frame());
    const CheckedBattle::Spec& spec = battleSetting.spec;
    const auto story = ChosenStory();
    BattleSetting setting = story ? MakeStorySetting(*story, {}) : BattleSetting{.spec = {.supplyCosmo = 0}};
    setting.playerTeam = battleSetting.playerTeam.ToTeamInfo(equipSettings.playerEquips, frame);
    setting.enemyTeam = battleSetting.enemyTeam.ToTeamInfo(equipSettings.enemyEquips, frame + 10);
    for (CharacterMasterProxy& enemy : setting.enemyTeam.battleCharacters)
        if (story && enemy.isStoryChara())
            enemy.GoAstray();
    TakeComputer(setting.enemyTeam);
    setting.stage.id = battleSetting.stage.id;
    setting.isPlayStartStory = startStoryToggle->IsOn();
    setting.spec.eventSpecialItemId = boostItemId;
    if (!story || story->story_clear1_id < 0 || story->story_clear1_id > LAST_KNOWN_CONDITION)
        setting.winLossCondition = ChosenCondition();
    if (!story || spec.mode == BattleSetting::Mode::Tutorial) {
        setting.spec.mode = spec.mode;
        setting.spec.modeParam = spec.modeParam;
    } else if (setting.spec.mode == BattleSetting::Mode::Tutorial) { // a lesson's enemies, without its explanations
        setting.spec.mode = BattleSetting::Mode::Story;
        setting.spec.modeParam = 0;
    }
    if (!story || lastTurnField->Value() != DEFAULT_LIMIT)
        setting.spec.lastTurn = spec.lastTurn;
    if (!story || timeLimitField->Value() != DEFAULT_LIMIT)
        setting.spec.timeLimit = spec.timeLimit;
    setting.spec.hasIntroAction |= spec.hasIntroAction;
    setting.spec.hasIntroBoss |= spec.hasIntroBoss;
    if (const int skill = artsPreviewMode->Value(); skill > 0) { // nobody fights, so there is nothing to record
        setting.spec.mode = BattleSetting::Mode::Preview;
        setting.spec.modeParam = 1 << (skill - 1);
    } else if (ReplayMode(replayMode->Value()) == ReplayMode::Record) {
        Recorder();
        setting.replayInfo.mode = ReplayMode::Record;
    } else if (ReplayMode(replayMode->Value()) == ReplayMode::Restore) { // as if it went on: without run-in and story
        setting.replayInfo.mode = ReplayMode::Restore;
    }
    return setting;
}

std::optional<BattleSetting> BattleChecker::LoadReplay() const {
    const std::vector<std::string>& files = replayNumber->options;
    BattleSetting setting;
    if (files.empty() || !Recorder().Load(files.at(std::size_t(replayNumber->Value()))))
        return {};
    // The tables may have lost its characters.
    if (!Guard("replay", [&] { Recorder().data.ApplySetting(setting); }))
        return {};
    setting.replayInfo = {.mode = ReplayMode::Play, .name = files.at(std::size_t(replayNumber->Value()))};
    return setting;
}

Routine BattleChecker::AskForBoostItem(std::shared_ptr<std::int32_t> boostItemId) const {
    const auto item = StoryFunction::GetStoryBoostItem(battleSetting.spec.storyId);
    if (!item)
        co_return;
    const Question use =
        Question::YesNo(ItemParameter::GetItemName(master::ItemCategory::EVENT_SPECIAL_ITEM, item->item_id) +
                        "\nアイテムの使用をしますか？");
    co_yield use;
    if (use.IsYes())
        *boostItemId = item->item_id;
}

Routine BattleChecker::StartProc() {
    const auto boostItemId = std::make_shared<std::int32_t>(-1);
    co_yield AskForBoostItem(boostItemId);
    const auto setting = std::make_shared<BattleSetting>(MakeSetting(*boostItemId));
    const bool isOnline = IsOnline();
    if (isOnline)
        co_yield ConnectProc(setting);
    if (setting->spec.isNetwork == isOnline)
        co_yield ChangeToBattle(*setting, continuousPlay->IsOn());
}

Routine BattleChecker::ConnectProc(std::shared_ptr<BattleSetting> setting) {
    setting->playerTeam.userName = Player().common.name; // the other one's log names him
    const InputHold hold;
    ConnectingView view;
    view.Show();
    const Ref<OnlineLink> link = OnlineLink::Open();
    AnswerOf<OnlineLink::Opponent> found;
    co_yield link->RequestMatching(OnlineLink::MatchingType::BattleCheck, found.Hand());
    const std::int64_t opponent = link->OpponentId();
    setting->spec.isNetwork = link->IsConnected();
    if (link->IsConnected())
        matchingManager->Initialize(MatchingManager::SyncMode::Matching, *setting, GeneralStage::GetRandomStageId());
    while (link->IsConnected() && !matchingManager->IsOver())
        co_yield NextFrame;
    setting->spec.isNetwork = link->IsConnected();
    if (!link->IsConnected()) {
        const std::string fault =
            Format("対戦相手との接続に失敗しました。\nErrorCode:{0:D5}", {std::int64_t(found ? found->status : 0)});
        OpenDialog<CommonDialog>([fault](CommonDialog& dialog) { dialog.SetupNotice(fault); });
        co_return;
    }
    setting->spec.mode = BattleSetting::Mode::Online; // nobody can pause it, or play it faster
    setting->enemyTeam = matchingManager->enemyTeamInfo;
    const std::int64_t player = ClientRequest::Instance()->UserId();
    setting->playerInitiative = player < opponent;
    setting->stage = {.id = matchingManager->GetResultStageId(), .isReverse = !setting->playerInitiative};
}

Routine BattleChecker::ChangeToBattle(BattleSetting setting, bool isContinuous) {
    Ref<NetworkBattleLog> log;
    if (setting.spec.isNetwork) {
        if (const Ref<NetworkBattleLog> old = NetworkBattleLog::Instance()) // of a battle that was never finished
            Application::Current().GetObjects().Destroy(old->GetGameObject());
        log = &SceneRoot::Instance()->GetGameObject().AddChild("log").Add<NetworkBattleLog>();
        log->Reset();
        log->opponentName = setting.enemyTeam.userName;
    }
    const Callback afterwards = Free([isContinuous, log] {
        const FoughtBattle fought = FoughtBattle::Of(*BattleManager::Instance());
        if (fought.setting.isRankEvent())
            RankEventFunction::SetupBattleResult(fought);
        DeveloperState::Instance().AddBattleRecordLogData(fought);
        if (log)
            log->Serialize();
        if (log)
            Application::Current().GetObjects().Destroy(log->GetGameObject());
        const bool isGivenUp = PauseButtonViewManager::IsExist() && PauseButtonViewManager::Instance()->IsRetire();
        SceneRoot::Instance()->StartCoroutine(ReturnProc(isContinuous && !isGivenUp));
    });
    co_yield BeforeBattleLoad::Begin(setting, afterwards);
}

void BattleCheckerStoryItem::UpdateItem(int index) {
    const auto [partyId, occurrence] = GetGameObject().GetInParent<BattleChecker>()->StoryRowAt(index);
    storyPartyId = partyId;
    storyMasterId = -1;
    std::string difficulty;
    BattleCheck::StoryBattleTitle title;
    std::int32_t earlier = 0;
    for (const story_master& battle : story_master::data())
        if (partyId >= 0 && battle.enemy_story_party_id == partyId && earlier++ == occurrence) {
            storyMasterId = battle.story_master_id;
            difficulty = StoryFunction::GetDifficultyName(DifficultyType(battle.difficulty_type));
            title = BattleCheck::StoryBattleTitle::Of(battle);
        }
    storyNumberText->SetText(partyId < 0 ? "None"
                                         : Format("敵パーティ{0:00000000}  {1}\n{2} {3}",
                                                  {partyId, difficulty, title.title, title.subtitle}));
}

void BattleCheckerStoryItem::OnClick() {
    GetGameObject().GetInParent<BattleChecker>()->OnClickStoryListItem(storyMasterId, storyPartyId);
}
