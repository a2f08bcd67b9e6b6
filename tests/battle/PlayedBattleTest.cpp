#include "assets/AssetHolderRoot.hpp"
#include "assets/LocalizeSpriteData.hpp"
#include "battle/BattleManager.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "devtools/BattleChecker.hpp"
#include "engine/device/Device.hpp"
#include "hud/ActionReadyView.hpp"
#include "hud/AnnounceViewManager.hpp"
#include "hud/CutInManager.hpp"
#include "hud/GuideViewManager.hpp"
#include "hud/HitDamageViewManager.hpp"
#include "hud/HudController.hpp"
#include "hud/JudgmentGameViewManager.hpp"
#include "hud/MainSkillViewManager.hpp"
#include "hud/PauseButtonViewManager.hpp"
#include "hud/SkillAnnounceManager.hpp"
#include "hud/SkillDescriptionViewManager.hpp"
#include "hud/TeamView.hpp"
#include "hud/TimerViewManager.hpp"
#include "hud/ToggleButtonViewManager.hpp"
#include "hud/TurnAnnounceViewManager.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/client/SmallGame.hpp"
#include "support/client/SystemSounds.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

namespace {

/// A battle as a player has it: with its interface, by touch alone.
class PlayedBattleTest : public testing::Test {
protected:
    enum MenuButton : std::size_t { RETIRE, RESUME };

    PlayedBattleTest() { game.GetApplication().GetDevice().dataFolder = folder.Path(); }
    void SetUp() override { Start(); }

    /// From the checker to the battle.
    void Start() {
        finger.Tap(Checker()->startBattleButton->GetGameObject());
        EXPECT_TRUE(game.RunUntil([] { return CurrentSceneTag() == Battle::TAG; }));
        game.RunSeconds(1);
    }
    /// Nothing while there is a battle.
    static BattleChecker* Checker() {
        const Ref<SceneBase> scene = ActiveScene();
        const bool isThere = scene && scene->IsUsable() && !GeneralRoot::Instance()->GetUIRay()->IsBlocking();
        return isThere ? dynamic_cast<BattleChecker*>(scene.Get()) : nullptr;
    }
    void TapMenu(std::size_t button) {
        finger.Tap(dynamic_cast<DialogBase&>(*PiledScene()).buttons.at(button)->GetGameObject());
        game.RunSeconds(1);
    }
    /// False when the battle has ended before.
    bool WaitForChoice() {
        for (int seconds = 0; seconds < 120 && !Checker(); seconds++) {
            if (BattleManager::IsExist() && BattleManager::Instance()->currentFlowRole() == FlowRole::CommandPhase)
                return true;
            game.RunSeconds(1);
        }
        return false;
    }
    /// The group itself: what is in it may come and go by itself.
    static bool IsInView(const Component& group) { return group.GetGameObject().Get<CanvasGroup>()->alpha == 1; }
    static const VariableTeamStatus& Player() {
        return BattleManager::Instance()->playerTeam->status->variableTeamStatus;
    }

    TemporaryFolder folder;
    SmallGame game;
    Finger finger{game};
    SceneBase& first = game.GoTo(BattleChecker::TAG);
};

TEST_F(PlayedBattleTest, IsFoughtToItsEndAndBeginsAgain) {
    int turns = 0;
    for (; WaitForChoice(); turns++) {
        const MainSkillViewManager& skills = *MainSkillViewManager::Instance();
        const CommandButton* button = skills.chargeDesc.Get();
        for (std::size_t i = 0; i < skills.chargeSkillDesc.size(); i++)
            if (Player().CosmoByType(CosmoType(i)) > 1)
                button = skills.chargeSkillDesc[i].Get();
        finger.Tap(button->GetGameObject());
        game.RunSeconds(1);
    }
    EXPECT_GT(turns, 1);
    ASSERT_TRUE(Checker());
    EXPECT_FALSE(BattleManager::IsExist());
    Start();
    EXPECT_TRUE(WaitForChoice());
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(PlayedBattleTest, ThePlaceIsHeardUnlessTheBattleStandsStill) {
    ASSERT_TRUE(WaitForChoice());
    const auto isHeard = [this] {
        game.RunSeconds(2);
        return std::ranges::any_of(game.GetApplication().GetSound().Sounding(), [](const SoundingCue& cue) {
            return cue.cueSheetName.starts_with("bgs_") && !cue.isPaused;
        });
    };
    EXPECT_TRUE(isHeard());
    game.GetApplication().Pause(true);
    game.GetApplication().Pause(false);
    EXPECT_FALSE(isHeard()) << "the menu awaits who comes back";
    TapMenu(RESUME);
    EXPECT_TRUE(isHeard());
}

TEST_F(PlayedBattleTest, OnlyWhatCanBeDoneIsChosenAndOnlyOnce) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager& battle = *BattleManager::Instance();
    battle.playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::B, 0);
    finger.Tap(MainSkillViewManager::Instance()->chargeSkillDesc[1]->GetGameObject());
    game.RunSeconds(0.3);
    EXPECT_FALSE(battle.playerTeam->command->HasReservedCommand());

    const TeamView& view = *TeamViewManager::Instance()->playerTeam;
    finger.Tap(view.slots[2]->changeButton->GetGameObject());
    finger.Tap(MainSkillViewManager::Instance()->chargeDesc->GetGameObject());
    game.RunSeconds(0.3);
    EXPECT_EQ(battle.playerTeam->command->CurrentCommand().commandType, CommandType::Change);
}

TEST_F(PlayedBattleTest, OpponentsWhoWaitAreGreyWhileTheirFighterCantAct) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager& battle = *BattleManager::Instance();
    const Image& waiting = *TeamViewManager::Instance()->opponentTeam->slots[1]->faceIcon;
    EXPECT_EQ(waiting.color.r, 1);
    battle.conditionManager->AttachToCharacter({.attachConditionInfo = {{Btl::Condition::Stun}}}, 0, false,
                                               battle.enemyTeam->activeCharaIndex, {true, 0});
    game.Run(2);
    EXPECT_LT(waiting.color.r, 1);
}

TEST_F(PlayedBattleTest, TheGaugeIsHeardAsItTurns) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager::Instance()->judgmentGameManager->Activate();
    game.RunSeconds(1);
    EXPECT_FALSE(WasHeard(SystemSound::Hud_Judgment_Gauge_Up)) << "it doesn't move yet";
    bool rises = false, falls = false;
    for (int step = 0; step < 50; step++) {
        game.RunSeconds(0.1);
        rises |= WasHeard(SystemSound::Hud_Judgment_Gauge_Up);
        falls |= WasHeard(SystemSound::Hud_Judgment_Gauge_Down);
    }
    EXPECT_TRUE(rises);
    EXPECT_TRUE(falls);
}

TEST_F(PlayedBattleTest, ABlowTellsAllThatItDealsAndWhoIsDown) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager& battle = *BattleManager::Instance();
    for (const auto& opponent : battle.enemyTeam->charaList) // another may come in before the blow
        opponent->variableStatus().SetHealth(1, VariableCharacterStatus::HealthUpdateReason::MaxHealthChanged);
    VariableCharacterStatus& fighter = battle.playerTeam->activeChara().variableStatus();
    fighter.maxHealth = 99'999; // the enemy may strike first
    fighter.SetHealth(fighter.maxHealth, VariableCharacterStatus::HealthUpdateReason::MaxHealthChanged);
    battle.playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, VariableTeamStatus::cosmoMax);
    auto trigger = std::make_shared<AbilityTriggerCommon>();
    trigger->trigger = AbilityTrigger::Hit;
    auto poison = std::make_shared<AbilityEffectAttachCondition>();
    poison->attachConditionInfo = {{Btl::Condition::Poison}};
    AbilityEffectHolder poisons{.nameId = 5, .trigger = trigger, .effect = poison};
    poisons.target = {.side = TargetSide::Another, .character = TargetCharacter::ActiveCharacter};
    battle.playerTeam->abilityManager.abilities.push_back(
        {.effectHolders = {poisons}, .ownerIndex = battle.playerTeam->activeCharaIndex});
    const std::string skill = battle.playerTeam->activeChara().charaMaster().GetChargeSkillString(CosmoType::A, true);
    const auto words = AssetHolderRoot::Instance()->commonHolder->GetLocalizeBattleSpriteData();
    const AnnounceViewManager& announce = *AnnounceViewManager::Instance();
    bool tellsKo = false, tellsSkill = false, tellsPoison = false;
    std::int32_t damage = 0;
    for (int frame = 0, chosen = 0; frame < 9000 && !tellsKo && !Checker(); frame++) { // the first blow may miss
        if (battle.currentFlowRole() == FlowRole::CommandPhase && chosen < battle.currentTurn) {
            chosen = battle.currentTurn;
            finger.Tap(MainSkillViewManager::Instance()->chargeSkillDesc[0]->GetGameObject());
        }
        game.Run(1);
        tellsKo |= announce.IsPlayingAnimation() && announce.announceImage->sprite == words->announceData.ko;
        tellsSkill |= game.ShowsNow(skill);
        tellsPoison |= game.ShowsNow(Localized("SKL_00005"));
        damage = std::max(damage, HitDamageViewManager::Instance()->opponent->number->Value());
    }
    EXPECT_TRUE(tellsKo);
    EXPECT_TRUE(tellsSkill);
    EXPECT_FALSE(tellsPoison) << "it befalls nobody any more";
    EXPECT_GT(damage, 1) << "not only what was left to take";
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(PlayedBattleTest, WhoeverLosesForWantOfAChoiceReadsThatTheTimeIsUp) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager& battle = *BattleManager::Instance();
    battle.battleSetting.spec.mode = BattleSetting::Mode::Online;
    battle.battleSetting.spec.timeLimit = 1;
    const auto words = AssetHolderRoot::Instance()->commonHolder->GetLocalizeBattleSpriteData();
    const AnnounceViewManager& announce = *AnnounceViewManager::Instance();
    ASSERT_TRUE(game.RunUntil([&] { return battle.battleResult != BattleManager::Result::Undecided; }));
    game.RunSeconds(0.5);
    EXPECT_TRUE(announce.IsPlayingAnimation() && announce.announceImage->sprite == words->announceData.timeUp);
}

TEST_F(PlayedBattleTest, WhatIsTappedInTheLastMomentCounts) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager& battle = *BattleManager::Instance();
    battle.battleSetting.spec.timeLimit = battle.elapsedBattleTime + 2;
    ASSERT_TRUE(game.RunUntil([&] { return battle.battleTimer() < 1; }));
    finger.Tap(MainSkillViewManager::Instance()->chargeDesc->GetGameObject());
    ASSERT_TRUE(game.RunUntil([] { return Player().decideCommandType != CommandType::None; }));
    EXPECT_EQ(Player().decideCommandType, CommandType::Charge);
}

TEST_F(PlayedBattleTest, WhoClenchesIsHealedAsItRises) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager& battle = *BattleManager::Instance();
    CharacterBase& enemy = battle.enemyTeam->activeChara();
    enemy.variableStatus().SetHealth(1, VariableCharacterStatus::HealthUpdateReason::MaxHealthChanged);
    enemy.variableStatus().clenchHeal = 50;
    battle.conditionManager->AttachToCharacter({.attachConditionInfo = {{Btl::Condition::Clench}}, .baseDuration = -1},
                                               0, false, enemy.charaIndex, {});
    VariableCharacterStatus& fighter = battle.playerTeam->activeChara().variableStatus();
    fighter.maxHealth = 99'999; // the enemy may strike first
    fighter.SetHealth(fighter.maxHealth, VariableCharacterStatus::HealthUpdateReason::MaxHealthChanged);
    const auto isHeld = [&] { return enemy.variableStatus().isClenched; };
    for (int blow = 0; blow < 9 && !isHeld(); blow++) { // the first may miss
        ASSERT_TRUE(WaitForChoice());
        battle.playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, VariableTeamStatus::cosmoMax);
        finger.Tap(MainSkillViewManager::Instance()->chargeSkillDesc[0]->GetGameObject());
        game.RunUntil([&] { return isHeld() || battle.currentFlowRole() == FlowRole::TurnEnd; });
    }
    ASSERT_TRUE(isHeld());
    ASSERT_TRUE(game.RunUntil([&] { return enemy.variableStatus().Health() > 0; }));
    EXPECT_EQ(battle.currentFlowRole(), FlowRole::ActionsPhase) << "not only when all is over";
}

/// Somebody in the back helps as soon as a blow has hurt the fighter.
TEST_F(PlayedBattleTest, WhoHelpsAfterABlowIsShownBeforeTheNextTurn) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager& battle = *BattleManager::Instance();
    TeamManager& team = *battle.playerTeam;
    ASSERT_GT(team.teamInfo.backupCharacters.size(), 0U);
    auto trigger = std::make_shared<AbilityTriggerCommon>();
    trigger->trigger = AbilityTrigger::Hit;
    AbilityEffectHolder help{.trigger = trigger, .effect = std::make_shared<AbilityEffect_Heal>()};
    help.paramsByCosmo.fill(50);
    help.target.side = TargetSide::Own;
    team.abilityManager.abilities.push_back({.effectHolders = {help}, .ownerCharacterIndexInBackup = 0});
    const CutInView& cutIn = *CutInManager::Instance()->playerCutInView;
    for (int blow = 0; blow < 5 && !cutIn.IsPlaying(); blow++) { // the first ones may miss
        ASSERT_TRUE(WaitForChoice());
        const std::int32_t turn = battle.currentTurn;
        battle.playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, VariableTeamStatus::cosmoMax);
        finger.Tap(MainSkillViewManager::Instance()->chargeSkillDesc[0]->GetGameObject());
        ASSERT_TRUE(game.RunUntil([&] { return cutIn.IsPlaying() || battle.currentTurn > turn; }));
    }
    EXPECT_EQ(battle.currentFlowRole(), FlowRole::ActionsEnd);
}

TEST_F(PlayedBattleTest, WhatASkillBringsIsToldAsItIsSeen) {
    const BattleManager& battle = *BattleManager::Instance();
    battle.enemyTeam->aiEngine->SetEnabled(false); // it could do something that is told first
    ASSERT_TRUE(WaitForChoice());
    TeamManager& team = *battle.playerTeam;
    auto trigger = std::make_shared<AbilityTriggerCommon>();
    trigger->trigger = AbilityTrigger::ProcChargeSkill;
    auto heal = std::make_shared<AbilityEffect_Heal>();
    heal->healByValue = true;
    AbilityEffectHolder brought{.trigger = trigger, .effect = heal};
    brought.paramsByCosmo.fill(50);
    brought.target.side = TargetSide::Own;
    team.abilityManager.abilities.push_back({.effectHolders = {brought}, .ownerIndex = team.activeCharaIndex});
    team.activeChara().variableStatus().maxHealth += 50;
    const auto isTold = [] {
        return std::ranges::any_of(SkillAnnounceManager::Instance()->local.banners, &SkillAnnounce::IsPlaying);
    };
    ASSERT_TRUE(game.RunUntil([&] { return !isTold(); })) << "of what the turn has brought";
    team.status->variableTeamStatus.SetCosmo(CosmoType::A, VariableTeamStatus::cosmoMax);
    finger.Tap(MainSkillViewManager::Instance()->chargeSkillDesc[0]->GetGameObject());
    battle.enemyTeam->command->ReserveCommand_Through(CommandThroughCause::Skip);
    ASSERT_TRUE(game.RunUntil(isTold));
    EXPECT_EQ(battle.currentFlowRole(), FlowRole::ActionsPhase);
    EXPECT_FALSE(battle.sequenceManager->IsEffectComing());
}

/// Their own actions are downloaded, unlike those that all have.
TEST_F(PlayedBattleTest, FightersHaveTheirOwnActions) {
    ASSERT_TRUE(WaitForChoice());
    for (const Ref<TeamManager>& team : BattleManager::Instance()->TeamsInOrder()) {
        CharacterBase& fighter = team->activeChara();
        fighter.PlayAction("StatePoison", 0, true);
        game.Run(1);
        EXPECT_EQ(fighter.GetActionName(), "StatePoison");
    }
}

TEST_F(PlayedBattleTest, ASwitchActsOnceForEachClick) {
    ASSERT_TRUE(WaitForChoice());
    const BattleManager& battle = *BattleManager::Instance();
    const GameObject& button = ToggleButtonViewManager::Instance()->fastForward.button->GetGameObject();
    finger.Tap(button);
    EXPECT_FALSE(battle.isFastForward) << "it has to spring back";
    finger.Tap(button); // cuts that short
    EXPECT_TRUE(battle.isFastForward);
    game.RunSeconds(0.5);
    EXPECT_FALSE(battle.isFastForward);
}

TEST_F(PlayedBattleTest, OnceASideHasFallenThereIsNothingToSwitch) {
    ASSERT_TRUE(WaitForChoice());
    const BattleManager& battle = *BattleManager::Instance();
    TeamManager& enemy = *battle.enemyTeam;
    for (const Ref<CharacterBase>& character : enemy.charaList)
        enemy.UpdateHealthAndHud(character->charaIndex, character->charaIndex == enemy.activeCharaIndex ? 1 : 0,
                                 VariableCharacterStatus::HealthUpdateReason::Attacked);
    const ToggleButtonViewManager& switches = *ToggleButtonViewManager::Instance();
    finger.Tap(switches.autoPlay.button->GetGameObject());
    for (int blow = 0; blow < 5 && !battle.IsDecided(); blow++) // the first ones may miss
        game.RunUntil([&] { return battle.IsDecided(); });
    ASSERT_TRUE(battle.IsDecided());
    game.Run(2);
    EXPECT_EQ(battle.currentFlowRole(), FlowRole::ActionsEnd);
    for (const HudButton* const button : {switches.autoPlay.button.Get(), switches.fastForward.button.Get(),
                                          PauseButtonViewManager::Instance()->button.Get()})
        EXPECT_FALSE(button->GetGameObject().Active());
}

TEST_F(PlayedBattleTest, SwitchesWorkFromTheMomentTheyAreSeen) {
    const ToggleButtonViewManager& switches = *ToggleButtonViewManager::Instance();
    ASSERT_TRUE(game.RunUntil([&] { return IsInView(switches); }));
    finger.Tap(switches.autoPlay.button->GetGameObject());
    ASSERT_TRUE(game.RunUntil([] { return TurnAnnounceViewManager::Instance()->IsPlayingAnimation(); }));
    finger.Tap(switches.fastForward.button->GetGameObject());
    game.RunSeconds(0.5);
    EXPECT_TRUE(BattleManager::Instance()->isAutoPlay);
    EXPECT_TRUE(BattleManager::Instance()->isFastForward);
}

TEST_F(PlayedBattleTest, ASlowTapIsATapAndOnlySkillsExplainThemselves) {
    ASSERT_TRUE(WaitForChoice());
    const BattleManager& battle = *BattleManager::Instance();
    finger.Hold(ToggleButtonViewManager::Instance()->fastForward.button->GetGameObject(), 1);
    game.RunSeconds(0.5);
    EXPECT_TRUE(battle.isFastForward);

    const GameObject& skill = MainSkillViewManager::Instance()->chargeSkillDesc[0]->GetGameObject();
    finger.Hold(skill, 1);
    game.RunSeconds(0.5);
    EXPECT_TRUE(SkillDescriptionViewManager::Instance()->IsOpen());
    EXPECT_FALSE(battle.playerTeam->command->HasReservedCommand());
    EXPECT_EQ(skill.GetTransform().localScale.x, 1) << "it has come up again";
    const std::int32_t timeLeft = battle.battleTimer();
    game.RunSeconds(3);
    EXPECT_EQ(battle.battleTimer(), timeLeft) << "who reads has time";

    finger.Hold(TeamViewManager::Instance()->playerTeam->slots[1]->changeButton->GetGameObject(), 1);
    game.RunSeconds(0.5);
    EXPECT_EQ(battle.playerTeam->command->CurrentCommand().commandType, CommandType::Change);
}

/// First a word tells what the turn deals, each cosmo by itself, then the rings take it in, and only then the player
/// chooses.
TEST_F(PlayedBattleTest, ThePlayerSeesHisCosmosComeIn) {
    game.GetApplication().GetScenes().unpacksPicturesFirst = true;
    const MainSkillViewManager& skills = *MainSkillViewManager::Instance();
    ASSERT_TRUE(game.RunUntil([&] { return IsInView(skills); }));
    const auto shown = [&] {
        float sum = 0;
        for (const Ref<SkillButton>& button : skills.chargeSkillDesc)
            sum += button->gauge->fillAmount;
        return sum;
    };
    const float before = shown();
    const TurnAnnounceViewManager& announce = *TurnAnnounceViewManager::Instance();
    const Image& cosmo = *announce.cosmoIcon.front();
    ASSERT_TRUE(game.RunUntil([&] { return announce.IsPlayingAnimation(); }));
    EXPECT_FALSE(cosmo.Enabled());
    ASSERT_TRUE(game.RunUntil([&] { return cosmo.Enabled(); }));
    EXPECT_LT(cosmo.GetTransform().localScale.x, 1);
    EXPECT_EQ(shown(), before);
    EXPECT_FALSE(WasHeard(SystemSound::Hud_Cosmo_is_Converted));
    ASSERT_TRUE(game.RunUntil([] { return BattleManager::Instance()->currentFlowRole() == FlowRole::StandbyEnd; }));
    EXPECT_GT(shown(), before);
    EXPECT_TRUE(WasHeard(SystemSound::Hud_Cosmo_is_Converted));
}

/// What fills up while the rings are away is full when they come.
TEST_F(PlayedBattleTest, OnlyARingThatIsSeenToFillIsHeard) {
    BattleManager& battle = *BattleManager::Instance();
    for (const auto& [type, moment] :
         {std::pair(CosmoType::A, FlowRole::TurnEnd), {CosmoType::B, FlowRole::StandbyPhase}}) {
        ASSERT_TRUE(WaitForChoice());
        battle.playerTeam->command->ReserveCommand_Charge();
        ASSERT_TRUE(game.RunUntil([&] { return battle.currentFlowRole() == moment; }));
        for (const CosmoType other : {CosmoType::A, CosmoType::B, CosmoType::C})
            battle.playerTeam->status->variableTeamStatus.SetCosmo(other,
                                                                   other == type ? VariableTeamStatus::cosmoMax : 0);
        ASSERT_TRUE(game.RunUntil([&] { return battle.currentFlowRole() == FlowRole::StandbyEnd; }));
        EXPECT_EQ(WasHeard(SystemSound::Hud_Cosmo_Fill_Up), moment == FlowRole::StandbyPhase);
    }
}

/// The clock leaves with his choice, the word that he is ready stays, and both panels of the sides make way for the
/// blow until it lands.
TEST_F(PlayedBattleTest, WhatIsDoneLeavesTheView) {
    BattleManager& battle = *BattleManager::Instance();
    battle.enemyTeam->aiEngine->SetEnabled(false); // it thinks for as long as this takes
    ASSERT_TRUE(WaitForChoice());
    const HudControlTop& clock = *TimerViewManager::Instance()->GetGameObject().GetInParent<HudControlTop>();
    const ActionReadyViewManager& ready = *ActionReadyViewManager::Instance();
    const TeamViewManager& teams = *TeamViewManager::Instance();
    battle.playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, 1);
    EXPECT_TRUE(IsInView(clock));
    finger.Tap(MainSkillViewManager::Instance()->chargeSkillDesc[0]->GetGameObject());
    game.RunSeconds(2);
    ASSERT_EQ(battle.currentFlowRole(), FlowRole::CommandPhase);
    EXPECT_FALSE(IsInView(clock));
    EXPECT_TRUE(IsInView(*ready.player));

    battle.enemyTeam->command->ReserveCommand_Through(CommandThroughCause::Skip);
    ASSERT_TRUE(game.RunUntil([&] { return battle.currentFlowRole() == FlowRole::ActionsPhase; }));
    EXPECT_FALSE(IsInView(ready));
    EXPECT_TRUE(IsInView(teams));
    ASSERT_TRUE(game.RunUntil([&] { return battle.sequenceManager->IsEffectComing(); }));
    EXPECT_FALSE(IsInView(teams));
    EXPECT_TRUE(IsInView(*PauseButtonViewManager::Instance()));
    ASSERT_TRUE(game.RunUntil([&] { return !battle.sequenceManager->IsEffectComing(); }));
    game.RunSeconds(0.2);
    EXPECT_TRUE(IsInView(teams));
}

/// Who falls as a turn begins is seen to fall, and then both sides are there to choose from.
TEST_F(PlayedBattleTest, AKnockOutBeforeTheTurnLeavesBothSidesInView) {
    BattleManager& battle = *BattleManager::Instance();
    battle.conditionManager->AttachToCharacter(
        {.attachConditionInfo = {{Btl::Condition::Hellfire, {}, 1}}, .baseDuration = -1}, 100, false, 0, {true, 0});
    const TeamViewManager& teams = *TeamViewManager::Instance();
    ASSERT_TRUE(game.RunUntil([&] {
        return AnnounceViewManager::Instance()->IsPlayingAnimation() && battle.enemyTeam->activeChara().IsDeadCause();
    }));
    game.RunSeconds(0.5);
    EXPECT_FALSE(IsInView(teams));
    ASSERT_TRUE(WaitForChoice());
    EXPECT_EQ(battle.currentTurn, 1);
    EXPECT_TRUE(IsInView(teams));
}

/// Also when nothing is missing. Who stands in takes nobody's place in the panel.
TEST_F(PlayedBattleTest, AHealTellsAllThatItGivesToWhoFights) {
    ASSERT_TRUE(WaitForChoice());
    TeamManager& team = *BattleManager::Instance()->playerTeam;
    const TeamSlot& slot = *TeamViewManager::Instance()->playerTeam->slots.front();
    const std::string face = slot.faceIcon->sprite;
    team.StartSupportSkillChange(1);
    team.Heal(0, 58, VariableCharacterStatus::HealthUpdateReason::Healed);
    game.Run(3);
    EXPECT_EQ(HealthChangeValueManager::Instance()->player->number->Value(), 58);
    EXPECT_TRUE(HealthChangeValueManager::Instance()->player->IsPlaying());
    EXPECT_EQ(slot.faceIcon->sprite, face);
}

TEST_F(PlayedBattleTest, EachConditionHasItsOwnIcon) {
    ASSERT_TRUE(WaitForChoice());
    const ConditionManager::AttachEffect stronger{
        .attachConditionInfo = {{Btl::Condition::Attack, {}, 1}}, .baseDuration = 3, .icon = 0};
    for (int i = 0; i < 2; i++)
        BattleManager::Instance()->conditionManager->AttachToCharacter(stronger, 5, true, 0, {});
    game.Run(2);
    const auto& icons = TeamViewManager::Instance()->playerTeam->slots.front()->statusIcons;
    EXPECT_TRUE(icons[0]->Enabled());
    EXPECT_TRUE(icons[1]->Enabled());
}

/// Whoever taps last must not see what he has to beat.
TEST_F(PlayedBattleTest, ScoresAreToldTogether) {
    ASSERT_TRUE(WaitForChoice());
    JudgmentGameManager& contest = *BattleManager::Instance()->judgmentGameManager;
    contest.Activate();
    game.RunSeconds(1);
    contest.DeclareScore(700, 1, false);
    game.Run(2);
    const JudgmentGameViewManager& view = *JudgmentGameViewManager::Instance();
    EXPECT_EQ(view.enemyScore->text, "");
    contest.DeclareScore(300, 1, true);
    game.Run(2);
    EXPECT_NE(view.enemyScore->text, "");
    EXPECT_NE(view.playerScore->text, "");
}

TEST_F(PlayedBattleTest, NobodyStopsTheGaugeWhileItIsPaused) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager& battle = *BattleManager::Instance();
    const JudgmentGameManager& contest = *battle.judgmentGameManager;
    battle.judgmentGameManager->Activate();
    ASSERT_TRUE(game.RunUntil([&] { return contest.IsChallenge(); }));
    for (const bool isPaused : {true, false}) {
        battle.SetPause(isPaused, PauseAll);
        game.Run(1);
        JudgmentGameViewManager::Instance()->button->onPress();
        EXPECT_EQ(contest.GetDeclare(true).enable, !isPaused);
    }
}

TEST_F(PlayedBattleTest, AHelperWhoWinsTheGaugeStepsForwardFromWhereHeStands) {
    const BattleManager& battle = *BattleManager::Instance();
    battle.enemyTeam->aiEngine->SetEnabled(false);
    ASSERT_TRUE(WaitForChoice());
    CharacterBase& helper = *battle.playerTeam->GetCharacterInQueue(1);
    VariableCharacterStatus& foe = battle.enemyTeam->activeChara().variableStatus();
    helper.variableStatus().supportSkillCoolTime = 0;
    foe.chargeSkillStatus[0].speed = helper.variableStatus().SupportSkillStatus().speed;
    battle.enemyTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, 1);
    ASSERT_TRUE(battle.enemyTeam->command->ReserveCommand_ChargeSkill(CosmoType::A));
    ASSERT_TRUE(battle.playerTeam->command->ReserveCommand_SupportSkill(1));
    JudgmentGameManager& contest = *battle.judgmentGameManager;
    ASSERT_TRUE(game.RunUntil([&] { return contest.isActive(); }));
    contest.DeclareScore(300, 1, false);
    contest.DeclareScore(700, 1, true);
    ASSERT_TRUE(game.RunUntil([&] { return helper.GetActionName() == "BattleStart_Support"; }));
    game.Run(2);
    EXPECT_EQ(helper.GetGameObject().Get<Animator>()->CurrentState(), "step");
}

/// What can't be seen on the field is told once the player has seen how both sides are.
TEST_F(PlayedBattleTest, TheEndByTimeComesAfterALook) {
    ASSERT_TRUE(WaitForChoice());
    BattleManager& battle = *BattleManager::Instance();
    battle.battleSetting.spec.lastTurn = battle.currentTurn;
    finger.Tap(MainSkillViewManager::Instance()->chargeDesc->GetGameObject());
    for (CharacterBase* const fighter : {&battle.playerTeam->activeChara(), &battle.enemyTeam->activeChara()}) {
        fighter->variableStatus().maxHealth = 99'999; // nobody falls
        fighter->variableStatus().SetHealth(99'999, VariableCharacterStatus::HealthUpdateReason::MaxHealthChanged);
    }
    const AnnounceViewManager& announce = *AnnounceViewManager::Instance();
    ASSERT_TRUE(game.RunUntil([&] { return battle.currentFlowRole() == FlowRole::TurnEnd; }));
    game.RunSeconds(0.9);
    EXPECT_FALSE(announce.IsPlayingAnimation());
    EXPECT_TRUE(IsInView(*TeamViewManager::Instance()));
    game.RunSeconds(0.5);
    EXPECT_TRUE(announce.IsPlayingAnimation());
}

struct EnteredBattleTest : PlayedBattleTest {
    void SetUp() override {}
};

TEST_F(EnteredBattleTest, NothingStopsItBeforeAnybodyFights) {
    finger.Tap(Checker()->startBattleButton->GetGameObject());
    const auto isFought = [] {
        return BattleManager::IsExist() && BattleManager::Instance()->currentFlowRole() == FlowRole::Fight;
    };
    while (!isFought()) {
        game.GetApplication().Pause(true);
        game.GetApplication().Pause(false);
        game.RunSeconds(0.1);
    }
    EXPECT_FALSE(PiledScene());
    EXPECT_TRUE(WaitForChoice());
}

TEST_F(EnteredBattleTest, WhoeverLeavesItsLoadingLeavesNoBattle) {
    finger.Tap(Checker()->startBattleButton->GetGameObject());
    ASSERT_TRUE(game.RunUntil([] { return BattleManager::IsExist(); }));
    SceneRoot::Instance()->ForceHomeBack(BattleChecker::TAG);
    ASSERT_TRUE(game.RunUntil([] { return Checker() != nullptr; }));
    EXPECT_FALSE(BattleManager::IsExist());
}

/// A lesson is a battle that goes as its guide says.
class LessonTest : public PlayedBattleTest {
protected:
    void SetUp() override {}
    void Begin(std::int32_t lesson) {
        Checker()->OnClickStoryListItem(lesson, story_master::GetData(lesson)->enemy_story_party_id);
        Start();
    }
    void Read() {
        finger.Press({540, 960});
        finger.Release();
        game.RunSeconds(1);
    }
};

TEST_F(LessonTest, StopsAtWhatItExplains) {
    Begin(1010);
    const auto isChoosing = [] { return BattleManager::Instance()->currentFlowRole() == FlowRole::CommandPhase; };
    ASSERT_TRUE(game.RunUntil(isChoosing));
    Read(); // too early: it only begins to appear
    EXPECT_TRUE(GuideViewManager::Instance()->IsTelling());
    Read();
    finger.Tap(MainSkillViewManager::Instance()->chargeSkillDesc[0]->GetGameObject());
    EXPECT_TRUE(game.RunUntil([] { return GuideViewManager::Instance()->IsTelling(); }));
    EXPECT_EQ(BattleManager::Instance()->currentFlowRole(), FlowRole::ActionsPhase);
    game.RunSeconds(3);
    EXPECT_TRUE(HitDamageViewManager::Instance()->opponent->IsPlaying()) << "the number that it is about";
    Read();
    game.RunSeconds(1);
    EXPECT_FALSE(HitDamageViewManager::Instance()->opponent->IsPlaying());
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(LessonTest, ExplainsNothingBehindTheMenu) {
    Begin(1010);
    BattleManager& battle = *BattleManager::Instance();
    ASSERT_TRUE(game.RunUntil([&] { return battle.currentFlowRole() == FlowRole::StandbyPhase; }));
    battle.SetPause(true, PauseAll); // as the menu does
    battle.StartCoroutine(battle.Explain(GuideMoment::Command));
    game.RunSeconds(1);
    EXPECT_FALSE(GuideViewManager::Instance()->IsTelling());
    battle.SetPause(false, PauseAll);
    game.RunSeconds(1);
    EXPECT_TRUE(GuideViewManager::Instance()->IsTelling());
    EXPECT_TRUE(battle.IsPaused(PauseLogic)) << "until he has read it";
}

TEST_F(LessonTest, ExplainsItselfAndLeavesNothingToChance) {
    Begin(1040);
    ASSERT_TRUE(WaitForChoice());
    game.RunSeconds(1);
    const BattleManager& battle = *BattleManager::Instance();
    const std::int32_t timer = battle.battleTimer();
    EXPECT_EQ(Player().CosmoByType(CosmoType::A), 3) << "as written";
    game.RunSeconds(3);
    EXPECT_EQ(battle.battleTimer(), timer) << "he may read in peace";
    Read();
    finger.Tap(MainSkillViewManager::Instance()->chargeSkillDesc[0]->GetGameObject());
    for (int seconds = 0; seconds < 40 && battle.currentTurn < 2; seconds++)
        game.RunSeconds(1);
    const VariableCharacterStatus& enemy = battle.enemyTeam->GetCharacter(0).variableStatus();
    EXPECT_EQ(battle.currentTurn, 2);
    EXPECT_EQ(enemy.Health(), enemy.maxHealth) << "it dodges everything in the first turn";
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(PlayedBattleTest, StandsStillWhileThePlayerThinksOfGivingUp) {
    ASSERT_TRUE(WaitForChoice());
    const BattleManager& battle = *BattleManager::Instance();
    game.PressBackKey();
    EXPECT_EQ(HudController::Instance()->GetCanvasGroupAlpha(), 0);
    const std::int32_t timer = battle.battleTimer();
    game.RunSeconds(5);
    EXPECT_EQ(battle.battleTimer(), timer);
    TapMenu(RETIRE);
    finger.Tap(game.TopDialog().buttonLeft->GetGameObject());
    game.RunSeconds(1);
    TapMenu(RESUME);
    game.RunSeconds(2);
    EXPECT_LT(battle.battleTimer(), timer);
    EXPECT_EQ(HudController::Instance()->GetCanvasGroupAlpha(), 1);

    game.GetApplication().Pause(true);
    game.GetApplication().Pause(false);
    game.RunSeconds(1);
    TapMenu(RESUME);
    game.RunSeconds(1);
    game.GetApplication().GetDevice().hasFocus = false;
    game.RunSeconds(1);
    TapMenu(RETIRE);
    finger.Tap(game.TopDialog().buttonRight->GetGameObject());
    EXPECT_TRUE(game.RunUntil([] { return Checker() != nullptr; }));
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

/// Its player does something else from the beginning.
class LeftBattleTest : public PlayedBattleTest {
protected:
    void SetUp() override {
        finger.Tap(Checker()->startBattleButton->GetGameObject());
        game.GetApplication().GetDevice().hasFocus = false;
    }
};

TEST_F(LeftBattleTest, WaitsAsSoonAsTheFightHasBegun) {
    ASSERT_TRUE(game.RunUntil([] { return PiledScene() != nullptr; }));
    const std::int32_t turn = BattleManager::Instance()->currentTurn;
    game.RunSeconds(30);
    EXPECT_EQ(BattleManager::Instance()->currentTurn, turn);
    game.GetApplication().GetDevice().hasFocus = true;
    TapMenu(RESUME);
    EXPECT_TRUE(WaitForChoice());
}

}
