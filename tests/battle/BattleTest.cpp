#include "support/client/BattleTest.hpp"

#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/rules/Calculator.hpp"
#include "data/AbilityEffectGroup.hpp"
#include "engine/math/FreeRandom.hpp"
#include "rules/battle/FoughtBattle.hpp"

namespace {

TEST_F(BattleTest, PassesAllPhasesAndEndsWithTheLastEnemy) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    EXPECT_TRUE(battle.isBattleStart);
    EXPECT_EQ(battle.currentTurn, 1);
    battle.enemyTeam->UpdateHealthAndHud(0, 1, VariableCharacterStatus::HealthUpdateReason::Attacked);
    battle.playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, 1);
    ASSERT_TRUE(Player().ReserveCommand_ChargeSkill(CosmoType::A));
    Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
    Run(100);

    ASSERT_TRUE(hasEnded);
    EXPECT_EQ(battle.battleResult, BattleManager::Result::Win);
    EXPECT_EQ(battle.enemyTeam->activeChara().variableStatus().deathCause, DeathCause::NormalDamage);
    EXPECT_EQ(battle.playerTeam->status->variableTeamStatus.CosmoByType(CosmoType::A), 0);
    using enum FlowRole;
    const std::vector<FlowRole> expected{
        Preload,      Init,         Start,      Restore,          Fadein,       None,
        None,         Ready,        Fight,      StandbyBegin,     StandbyPhase, StandbyEnd,
        CommandBegin, CommandPhase, CommandEnd, ActionsBegin,     ActionsPhase, ActionsEnd,
        TurnEnd,      Finish,       None,       FlowRole::Result, Terminate};
    EXPECT_EQ(roles, expected) << "what the enemy would have done falls with it";
    EXPECT_TRUE(engine.Log().empty());
}

TEST_F(BattleTest, AChangeGoesFirstAndANewCharacterTakesTheHit) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    battle.enemyTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, 7);
    ASSERT_TRUE(Enemy().ReserveCommand_ChargeSkill(CosmoType::A));
    EXPECT_FALSE(Player().ReserveCommand_Change(2)) << "nobody stands there";
    ASSERT_TRUE(Player().ReserveCommand_Change(1));
    RunTo(FlowRole::TurnEnd);
    const TeamManager& player = *battle.playerTeam;
    EXPECT_EQ(player.teamCharaIndexQueue, (std::vector{1, 0}));
    EXPECT_EQ(player.GetCharacter(0).variableStatus().Health(), player.GetCharacter(0).variableStatus().maxHealth);
    EXPECT_LT(player.GetCharacter(1).variableStatus().Health(), player.GetCharacter(1).variableStatus().maxHealth);
}

TEST_F(BattleTest, WhoTakesOverStandsInPlaceAtOnce) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    TeamManager& team = *battle.playerTeam;
    const Vector3 place(0, 0, 8);
    team.activeChara().GetTransform().SetPosition(place);
    team.StartCharaChange(1);
    EXPECT_EQ(team.activeChara().charaIndex, 1);
    EXPECT_EQ(team.activeChara().GetTransform().Position(), place);
}

TEST_F(BattleTest, ASlipThatKillsBringsTheNextCharacterAndThenTheEnd) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    const ConditionManager::AttachEffect hellfire{.attachConditionInfo = {{Btl::Condition::Hellfire, {}, 1}},
                                                  .baseDuration = -1};
    for (int index = 0; index < 2; index++)
        battle.conditionManager->AttachToCharacter(hellfire, 100, true, index, {false, 0});
    for (int turn = 1; turn <= 2; turn++) {
        Player().ReserveCommand_Through(CommandThroughCause::Skip);
        Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
        Run(1);
        RunTo(turn == 1 ? FlowRole::CommandPhase : FlowRole::Finish);
        EXPECT_EQ(battle.playerTeam->GetCharacter(turn - 1).variableStatus().deathCause, DeathCause::SlipDamage);
        EXPECT_EQ(battle.playerTeam->activeCharaIndex, 1);
    }
    EXPECT_EQ(battle.battleResult, BattleManager::Result::Lose);
    Run(100);
    EXPECT_TRUE(hasEnded);
}

TEST_F(BattleTest, WhomAConditionFelledIsNoMeritOfTheNextSkill) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    battle.conditionManager->AttachToCharacter(
        {.attachConditionInfo = {{Btl::Condition::Hellfire, {}, 1}}, .baseDuration = -1}, 100, true, 0, {false, 0});
    Player().ReserveCommand_Through(CommandThroughCause::Skip);
    Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
    Run(1);
    RunTo(FlowRole::CommandPhase);
    battle.enemyTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, 1);
    ASSERT_TRUE(Enemy().ReserveCommand_ChargeSkill(CosmoType::A));
    Player().ReserveCommand_Through(CommandThroughCause::Skip);
    Run(1);
    RunTo(FlowRole::TurnEnd);
    const Stats::Manager& enemy = battle.enemyTeam->statsMgr;
    EXPECT_EQ(enemy.GetCount(Stats::Counter::KO), 1);
    EXPECT_EQ(enemy.GetCount(Stats::Counter::UsedChargeSkillA), 1);
    EXPECT_EQ(enemy.GetCount(Stats::Counter::UsedChargeSkillA, Stats::MakeFlag(Stats::Situation::OpponentDown)), 0);
}

TEST_F(BattleTest, WhoStillStandsCheersForTheFallen) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    for (const bool isPlayer : {true, false})
        battle.conditionManager->AttachToCharacter(
            {.attachConditionInfo = {{Btl::Condition::Hellfire, {}, 1}}, .baseDuration = -1}, 100, isPlayer, 0,
            {!isPlayer, 0});
    Player().ReserveCommand_Through(CommandThroughCause::Skip);
    Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
    Run(100);
    EXPECT_TRUE(hasEnded);
    EXPECT_EQ(battle.battleResult, BattleManager::Result::Win);
    EXPECT_EQ(battle.playerTeam->activeCharaIndex, 1);
}

TEST_F(BattleTest, ConditionsChangeWhatCharactersDo) {
    using Btl::Condition;
    using Calculator::Damage;
    Begin();
    RunTo(FlowRole::CommandPhase);
    const auto attach = [&](Condition kind, float argument) {
        battle.conditionManager->AttachToCharacter({.attachConditionInfo = {{kind, {}, 1}}}, argument, true, 0,
                                                   {true, 0});
    };
    const TeamStatus& player = *battle.playerTeam->status;
    attach(Condition::CriticalDamage, 30);
    EXPECT_EQ(Damage::CriticalDamage(player, 0), 1.5) << "to the last bit";
    attach(Condition::CriticalDamage, -80);
    EXPECT_EQ(Damage::CriticalDamage(player, 0), 1);
    EXPECT_EQ(Damage::LevelNegation(1, 151), 6.25);
    EXPECT_EQ(Damage::LevelNegation(1, 999), 12.5);

    attach(Condition::Poison, 100);
    attach(Condition::Hellfire, 10);
    const std::int32_t health = player.variableCharaStatus[0].Health();
    EXPECT_EQ(Damage::HealthRateEffect(Condition::Poison, player, 0), 1 - health) << "it leaves one point";
    EXPECT_EQ(Damage::HealthRateEffect(Condition::Hellfire, player, 0), -(health / 10));

    attach(Condition::Freeze, 40);
    attach(Condition::Stun, 40);
    EXPECT_EQ(battle.conditionManager->GetDisablingConditionIfHas(true, 0), Condition::Stun) << "the freeze is gone";
    EXPECT_FALSE(Player().ReserveCommand_Charge());
    EXPECT_FALSE(Player().ReserveCommand_ChargeSkill(CosmoType::A));
    battle.conditionManager->UpdateLife(1, 0);
    EXPECT_FALSE(battle.conditionManager->CanMove(true, 0)) << "on the bench no time passes for it";
    battle.conditionManager->UpdateLife(0, 0);
    EXPECT_TRUE(battle.conditionManager->CanMove(true, 0));

    EXPECT_TRUE(Player().IsEnabledCommand_Change(1));
    EXPECT_TRUE(battle.conditionManager->TryAttachToTeam({.attachConditionInfo = {{Condition::BlockChange}}}, 0, true,
                                                         {false, 0}));
    EXPECT_FALSE(Player().IsEnabledCommand_Change(1)) << "what lies on the team holds all of it";
}

/// An effect that its owner has on itself at this moment.
AbilityHolder Ability(AbilityTrigger moment, std::shared_ptr<const AbilityEffectBase> effect, float param) {
    auto trigger = std::make_shared<AbilityTriggerCommon>();
    trigger->trigger = moment;
    AbilityEffectHolder holder{.trigger = trigger, .effect = std::move(effect)};
    holder.attribute = AbilityEffectGroup::Positive | AbilityEffectGroup::Condition;
    holder.paramsByCosmo.fill(param);
    holder.durationByCosmo.fill(-1);
    return {.effectHolders = {std::move(holder)}, .ownerIndex = 0};
}

TEST_F(BattleTest, WhoClenchesIsHealedAndFightsOn) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    auto clench = std::make_shared<AbilityEffect_AttachClench>();
    clench->attachConditionInfo = {{Btl::Condition::Clench}};
    clench->healByRate = true;
    battle.enemyTeam->abilityManager.abilities = {Ability(AbilityTrigger::Commanded, clench, 50)};
    battle.enemyTeam->activeChara().variableStatus().clenchHeal = 100; // it clenched before, and didn't fall
    battle.enemyTeam->UpdateHealthAndHud(0, 1, VariableCharacterStatus::HealthUpdateReason::Attacked);
    battle.playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, 7);
    ASSERT_TRUE(Player().ReserveCommand_ChargeSkill(CosmoType::A));
    Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
    Run(1);
    RunTo(FlowRole::TurnEnd);
    const VariableCharacterStatus& held = battle.enemyTeam->activeChara().variableStatus();
    EXPECT_EQ(held.Health(), held.maxHealth / 2);
    EXPECT_FALSE(held.IsDeadCause());
    EXPECT_FALSE(battle.enemyTeam->IsClench(0)) << "only once";
    EXPECT_EQ(battle.battleResult, BattleManager::Result::Undecided);
}

TEST_F(BattleTest, WhoClenchesWithoutAHealFallsAfterTheNextAction) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    battle.conditionManager->AttachToCharacter({.attachConditionInfo = {{Btl::Condition::Clench}}, .baseDuration = -1},
                                               0, true, 0, {true, 0});
    battle.playerTeam->UpdateHealthAndHud(0, 0, VariableCharacterStatus::HealthUpdateReason::Attacked);
    Player().ReserveCommand_Through(CommandThroughCause::Skip);
    Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
    RunTo(FlowRole::TurnEnd);
    EXPECT_TRUE(battle.playerTeam->GetCharacter(0).IsDeadCause()) << "or it could come back without health";
    EXPECT_EQ(battle.playerTeam->activeCharaIndex, 1);
}

TEST_F(BattleTest, AbilitiesAskForMomentPlaceAndNumberAndCountTheirUses) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    auto cosmo = std::make_shared<AbilityEffectInstantCosmo>();
    cosmo->controlCosmoKind = AbilityEffectInstantCosmo::upB;
    const AbilityHolder ability = Ability(AbilityTrigger::PlayerHealthRate, cosmo, 1);
    TeamManager& team = *battle.playerTeam;
    VariableTeamStatus& status = team.status->variableTeamStatus;
    const auto count = [&](auto change, std::initializer_list<int> healthRates) {
        team.abilityManager.abilities = {ability};
        AbilityEffectHolder& holder = team.abilityManager.abilities[0].effectHolders[0];
        auto trigger = std::make_shared<AbilityTriggerOnEnable>();
        trigger->trigger = AbilityTrigger::PlayerHealthRate;
        trigger->useParameter = true;
        trigger->parameter = 50;
        trigger->method = AbilityTriggerCommon::ComparisonMethod::AtMost;
        holder.trigger = trigger;
        change(holder);
        status.SetCosmo(CosmoType::B, 0);
        for (const int rate : healthRates) {
            team.activeChara().variableStatus().maxHealth = 100;
            team.UpdateHealthAndHud(0, rate, VariableCharacterStatus::HealthUpdateReason::Attacked);
            team.abilityManager.TriggerAbilitiesOf(AbilityManager::BattleMembers, AbilityTrigger::Standby);
            team.abilityManager.TriggerAbilitiesOf(AbilityManager::BattleMembers, AbilityTrigger::PlayerHealthRate);
        }
        return status.CosmoByType(CosmoType::B);
    };
    const auto nothing = [](AbilityEffectHolder&) {};
    EXPECT_EQ(count(nothing, {51, 50, 20, 60, 30}), 2) << "again only after it was above";
    EXPECT_EQ(count([](AbilityEffectHolder& holder) { holder.invokableCount = 1; }, {50, 60, 50}), 1);
    EXPECT_EQ(count([](AbilityEffectHolder& holder) { holder.triggerPosition = TriggerPosition::Inactive; }, {50}), 0);
    EXPECT_EQ(count([](AbilityEffectHolder& holder) { holder.target.side = TargetSide::Another; }, {50}), 1)
        << "an effect on its owner stays there";
    EXPECT_EQ(engine.Log().size(), 1U) << "the table is wrong";
    EXPECT_EQ(count([](AbilityEffectHolder& holder) { holder.target.character = TargetCharacter(4); }, {50}), 0);
    EXPECT_EQ(engine.Log().size(), 2U);
    battle.conditionManager->AttachToCharacter({.attachConditionInfo = {{Btl::Condition::Stun, {}, 1}}}, 0, true, 0,
                                               {true, 0});
    EXPECT_EQ(count(nothing, {50}), 0) << "it can't act";
}

/// From the end of the turn on, and so much less or more as the effect says.
TEST_F(BattleTest, AnEffectOnTheWaitingTimeCountsForWhoHasJustHelped) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    TeamManager& team = *battle.playerTeam;
    VariableCharacterStatus& helper = team.GetCharacter(1).variableStatus();
    helper.supportDefaultCool = 3;
    for (const bool isReduction : {true, false}) {
        auto waiting = std::make_shared<AbilityEffectControlCoolTime>();
        waiting->isReduction = isReduction;
        helper.supportSkillCoolTime = -1;
        team.abilityManager.abilities = {Ability(AbilityTrigger::Standby, waiting, 1)};
        team.abilityManager.TriggerAbilitiesOf(AbilityManager::BattleMembers, AbilityTrigger::Standby);
        team.status->UpdateTurnEnd();
        EXPECT_EQ(helper.supportSkillCoolTime, isReduction ? 2 : 4);
    }
}

/// What a character's skill has done by the end of the turn.
struct SkillCase {
    const char* text;
    std::int32_t character;
    CosmoType skill;
    bool (*isDone)(const BattleManager& battle);
};
template <Btl::Condition KIND, bool IS_OWN>
bool Has(const BattleManager& battle) {
    return battle.conditionManager->AnyCondition(IS_OWN, 0, KIND);
}

class SkillTest : public BattleTest, public testing::WithParamInterface<SkillCase> {};

TEST_P(SkillTest, DoesWhatItsTextSays) {
    setting.playerTeam.battleCharacters = {CharacterMasterProxy(GetParam().character, -1, {}, true)};
    setting.enemyTeam.battleCharacters.push_back(CharacterMasterProxy::OfStory(FOE));
    Begin();
    RunTo(FlowRole::CommandPhase);
    battle.playerTeam->status->characterBaseStatus[0].luck = 1'000'000; // what can fail doesn't
    VariableCharacterStatus& enemy = battle.enemyTeam->activeChara().variableStatus();
    enemy.maxHealth = 1'000'000;
    enemy.SetHealth(enemy.maxHealth, VariableCharacterStatus::HealthUpdateReason::Initialization);
    battle.conditionManager->AttachToCharacter(
        {.attribute = AbilityEffectGroup::Negative | AbilityEffectGroup::Condition,
         .attachConditionInfo = {{Btl::Condition::Poison, {}, 1}},
         .baseDuration = -1},
        0, true, 0, {false, 0});
    battle.playerTeam->status->variableTeamStatus.SetCosmo(GetParam().skill, 1);
    ASSERT_TRUE(Player().ReserveCommand_ChargeSkill(GetParam().skill));
    Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
    RunTo(FlowRole::TurnEnd);
    EXPECT_TRUE(GetParam().isDone(battle));
    EXPECT_TRUE(engine.Log().empty());
}

INSTANTIATE_TEST_SUITE_P(
    Cast, SkillTest,
    testing::Values(SkillCase{"Burns", 19, CosmoType::B, Has<Btl::Condition::Burn, false>},
                    SkillCase{"Freezes", 16, CosmoType::B, Has<Btl::Condition::Freeze, false>},
                    SkillCase{"Stuns", 13, CosmoType::B, Has<Btl::Condition::Stun, false>},
                    SkillCase{"DrivesOff", 14, CosmoType::B,
                              [](const BattleManager& battle) { return battle.enemyTeam->activeCharaIndex == 1; }},
                    SkillCase{"HoldsOn", 12, CosmoType::C, Has<Btl::Condition::Clench, true>},
                    SkillCase{"Regenerates", 22, CosmoType::C, Has<Btl::Condition::HealthRegeneration, true>},
                    SkillCase{"Cleanses", 24, CosmoType::C,
                              [](const BattleManager& battle) { return !Has<Btl::Condition::Poison, true>(battle); }}),
    [](const auto& info) { return info.param.text; });

/// Juna fights and Nilo waits, in the storm that favours her, with something that strengthens both.
TEST_F(BattleTest, WhatACharacterLearnsAndWearsStrengthensOnlyItself) {
    CharacterMasterProxy juna(10, -1, {}, true);
    SEquipmentInfo piece;
    piece.ability1.abilityId = 100001;
    piece.ability1.effectParam1 = 100; // percent of what it can do
    juna.SetEquipments({piece});
    setting.playerTeam.battleCharacters = {juna, CharacterMasterProxy(14, -1, {}, true)};
    setting.rankEventStagesData = ranking_event_stages::GetData(1);
    setting.spec.storyId = 50001000;
    Begin();
    const auto value = [this](int index, Btl::Condition kind) {
        return battle.conditionManager->GetValue(true, index, kind);
    };
    for (int turn = 1; turn <= 3; turn++) {
        RunTo(FlowRole::CommandPhase);
        EXPECT_EQ(value(0, Btl::Condition::AttackRate), 5 + 3 + 40) << "in turn " << turn;
        EXPECT_EQ(value(1, Btl::Condition::AttackRate), 40);
        EXPECT_EQ(value(0, Btl::Condition::DamageRate), 50);
        EXPECT_EQ(value(1, Btl::Condition::DamageRate), 0);
        EXPECT_EQ(value(1, Btl::Condition::LuckRate), 0) << "what it learnt is for who fights";
        Player().ReserveCommand_Through(CommandThroughCause::Skip);
        Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
        RunTo(FlowRole::TurnEnd);
    }
}

/// Mina knows the oven of the bakery. The stray in her shape doesn't.
TEST_F(BattleTest, AnEventStrengthensFriendsAndNoStraysThatLookLikeThem) {
    constexpr std::int32_t MINA = 13, BAKERY = 60010100, STRAY_MINA = 600101002;
    setting.spec.storyId = BAKERY;
    setting.playerTeam.battleCharacters = {CharacterMasterProxy(MINA, -1, {}, true)};
    setting.enemyTeam.battleCharacters = {CharacterMasterProxy::StrayOf(STRAY_MINA)};
    ASSERT_EQ(setting.enemyTeam.battleCharacters[0].character_id(), MINA);
    Begin();
    RunTo(FlowRole::CommandPhase);
    const auto count = [](const TeamManager& team) {
        constexpr std::int32_t AT_HER_OVEN = 1000002;
        return std::ranges::count(team.abilityManager.abilities, AT_HER_OVEN, &AbilityHolder::abilityId);
    };
    EXPECT_EQ(count(*battle.playerTeam), 1);
    EXPECT_EQ(count(*battle.enemyTeam), 0);
}

TEST_F(BattleTest, AChargeBringsCosmos) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    VariableTeamStatus& status = battle.playerTeam->status->variableTeamStatus;
    status.SetCosmo(CosmoType::C, 0);
    ASSERT_TRUE(Player().ReserveCommand_Charge());
    Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
    Run(1);
    RunTo(FlowRole::TurnEnd);
    EXPECT_GT(status.CosmoByType(CosmoType::C), 0);
}

/// A counter skill B on the enemy's side that answers skills of this speed and faster ones.
void PrepareCounter(BattleManager& battle, int speed) {
    auto ready = std::make_shared<AbilityEffectAttachCondition>();
    ready->attachConditionInfo = {{Btl::Condition::CounterChargeSkill}};
    ready->consumption = ConditionManager::ConsumptionTiming::UseCounter;
    AbilityHolder ability = Ability(AbilityTrigger::CounterSpeed, ready, 0);
    auto trigger = std::make_shared<AbilityTriggerCommon>();
    trigger->trigger = AbilityTrigger::CounterSpeed;
    trigger->useParameter = true;
    trigger->parameter = speed;
    trigger->method = AbilityTriggerCommon::ComparisonMethod::AtLeast;
    ability.effectHolders[0].trigger = trigger;
    battle.enemyTeam->abilityManager.abilities = {ability};
    battle.enemyTeam->status->variableCharaStatus[0].chargeSkillStatus[1].attackType =
        AttackParameterType::CounterStrikeAttack;
}

TEST_F(BattleTest, ACounterTakesOverOnlyWhatItIsMeantFor) {
    for (const bool isFastEnough : {true, false}) {
        SCOPED_TRACE(isFastEnough);
        if (!battle.isBattleStart)
            Begin();
        RunTo(FlowRole::CommandPhase);
        VariableCharacterStatus& attacker = battle.playerTeam->activeChara().variableStatus();
        VariableCharacterStatus& answering = battle.enemyTeam->activeChara().variableStatus();
        attacker.maxHealth = answering.maxHealth = 1'000'000'000;
        battle.playerTeam->UpdateHealthAndHud(0, attacker.maxHealth,
                                              VariableCharacterStatus::HealthUpdateReason::Healed);
        battle.enemyTeam->UpdateHealthAndHud(0, answering.maxHealth,
                                             VariableCharacterStatus::HealthUpdateReason::Healed);
        attacker.chargeSkillStatus[0].speed = 5;
        PrepareCounter(battle, isFastEnough ? 5 : 6);
        battle.playerTeam->abilityManager.abilities.clear();
        battle.playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, 3);
        battle.enemyTeam->status->variableTeamStatus.SetCosmo(CosmoType::B, 4);
        const std::int32_t spent = battle.enemyTeam->statsMgr.GetCount(Stats::Counter::ConsumptionCosmoB);
        ASSERT_TRUE(Player().ReserveCommand_ChargeSkill(CosmoType::A));
        ASSERT_TRUE(Enemy().ReserveCommand_ChargeSkill(CosmoType::B));
        RunTo(FlowRole::TurnEnd);
        EXPECT_EQ(attacker.Health() < attacker.maxHealth, isFastEnough);
        EXPECT_EQ(answering.Health() < answering.maxHealth, !isFastEnough);
        EXPECT_EQ(battle.playerTeam->status->variableTeamStatus.CosmoByType(CosmoType::A), 0);
        EXPECT_EQ(battle.enemyTeam->status->variableTeamStatus.CosmoByType(CosmoType::B), 0) << "spent in any case";
        EXPECT_EQ(battle.enemyTeam->statsMgr.GetCount(Stats::Counter::ConsumptionCosmoB), spent + 4);
    }
}

TEST_F(BattleTest, EquallyFastSkillsAreSettledByTheGauge) {
    Begin();
    RunTo(FlowRole::CommandPhase);
    for (const Ref<TeamManager>& team : {battle.playerTeam, battle.enemyTeam}) {
        team->activeChara().variableStatus().chargeSkillStatus[0].speed = 5;
        team->activeChara().variableStatus().maxHealth = 1'000'000'000;
        team->UpdateHealthAndHud(0, 1'000'000'000, VariableCharacterStatus::HealthUpdateReason::Healed);
        team->status->variableTeamStatus.SetCosmo(CosmoType::A, 1);
        ASSERT_TRUE(team->command->ReserveCommand_ChargeSkill(CosmoType::A));
    }
    JudgmentGameManager& game = *battle.judgmentGameManager;
    for (int frame = 0; frame < 100 && !game.isActive(); frame++)
        Run(1);
    ASSERT_TRUE(game.isActive());
    game.StopGauge();
    EXPECT_FALSE(game.GetDeclare(true).enable) << "the time to tap hasn't begun";
    game.DeclareScore(400, 1, false);
    game.DeclareScore(1000, 1, false);
    game.DeclareScore(400, 1, true);
    RunTo(FlowRole::TurnEnd);
    EXPECT_EQ(game.GetDeclare(false).score, 399) << "the first score counts, and the initiative wins a tie";
    EXPECT_EQ(battle.playerTeam->statsMgr.GetCount(Stats::Counter::JudgmentGameWin), 1);
    EXPECT_TRUE(battle.playerTeam->status->variableTeamStatus.isFirstAttack);
}

TEST_F(BattleTest, TheComputerPlaysBothSidesToTheEnd) {
    FreeRandom::Seed(1);
    setting.spec.timeLimit = 15;
    setting.spec.lastTurn = -1;
    setting.enemyTeam.aiDataAssetName = "ai_story";
    setting.enemyTeam.aiDataTimeRateToThink = 30;
    setting.playerTeam.battleCharacters = {CharacterMasterProxy(1, -1, {.level = 30}, true),
                                           CharacterMasterProxy(2, -1, {.level = 30}, true)};
    battle.isAutoPlay = true;
    battle.enemyTeam->aiEngine->SetEnabled(true);
    Begin();
    Run(5000);
    ASSERT_TRUE(hasEnded);
    const FoughtBattle fought = FoughtBattle::Of(battle);
    EXPECT_NE(fought.player->GetCount(Stats::Counter::SentDamage), 0);
    EXPECT_EQ(fought.player->GetCount(Stats::Counter::SentDamage),
              fought.opponent->GetCount(Stats::Counter::ReceivedDamage));
    EXPECT_EQ(fought.player->GetCount(Stats::Counter::Through) + fought.opponent->GetCount(Stats::Counter::Through), 0);
    EXPECT_EQ(fought.IsWon(), fought.opponent->GetCount(Stats::Counter::KO) < 2);
    EXPECT_TRUE(engine.Log().empty());
}

TEST_F(BattleTest, WhoDoesNotChooseInTimePasses) {
    setting.spec.timeLimit = 3;
    setting.spec.lastTurn = 1;
    Begin();
    Run(200);
    EXPECT_TRUE(hasEnded);
    EXPECT_EQ(battle.playerTeam->status->variableTeamStatus.decideCommandType, CommandType::Through);
    EXPECT_EQ(battle.battleResult, BattleManager::Result::Lose) << "the enemy still stands after the last turn";
}

struct Away {
    const char* name;
    bool isPlayer, isEnemy;
    BattleManager::Result result;

    friend std::ostream& operator<<(std::ostream& out, const Away& away) { return out << away.name; }
};
class TimeOutTest : public BattleTest, public testing::WithParamInterface<Away> {};

TEST_P(TimeOutTest, TwiceInARowEndsAnOnlineBattle) {
    setting.spec.mode = BattleSetting::Mode::Online;
    setting.spec.timeLimit = 2;
    Begin();
    for (int frame = 0; frame < 200 && !hasEnded; frame++) {
        if (!GetParam().isPlayer)
            Player().ReserveCommand_Through(CommandThroughCause::Skip);
        if (!GetParam().isEnemy)
            Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
        Run(1);
    }
    EXPECT_EQ(battle.battleResult, GetParam().result);
    EXPECT_EQ(battle.currentTurn, 2);
    EXPECT_EQ(battle.playerTeam->statsMgr.GetCount(Stats::Counter::Through), 1) << "the second turn isn't played";
}

INSTANTIATE_TEST_SUITE_P(Sides, TimeOutTest,
                         testing::Values(Away{"player", true, false, BattleManager::Result::Lose},
                                         Away{"enemy", false, true, BattleManager::Result::Win},
                                         Away{"both", true, true, BattleManager::Result::Draw}));

TEST_F(BattleTest, ABattleThatIsOverIsWonByItsRules) {
    using enum BattleManager::Result;
    using enum SWinLossCondition::Conditions;
    const auto judge = [&](BattleManager::Result pending, bool isOnline, SWinLossCondition::Conditions condition,
                           int player, int enemy) {
        battle.battleSetting.spec.mode = isOnline ? BattleSetting::Mode::Online : BattleSetting::Mode::Story;
        battle.battleSetting.winLossCondition.conditions = condition;
        battle.battleResult = pending;
        battle.ModifyResult(player, enemy);
        return battle.battleResult;
    };
    EXPECT_EQ(judge(PendByStandbyPhase, true, Normal, 0, 0), Draw);
    EXPECT_EQ(judge(PendByStandbyPhase, false, Normal, 0, 0), Lose);
    EXPECT_EQ(judge(PendByStandbyPhase, false, Normal, 1, 0), Win);
    EXPECT_EQ(judge(PendByTimeup, true, Normal, 2, 2), Draw);
    EXPECT_EQ(judge(PendByTimeup, true, Normal, 3, 2), Win);
    EXPECT_EQ(judge(PendByTimeup, false, Normal, 3, 2), Lose);
    EXPECT_EQ(judge(PendByTimeup, false, Survival, 1, 3), Win);
    EXPECT_EQ(judge(PendByTimeup, false, Sharpen, 3, 1), Lose);
    EXPECT_EQ(judge(PendByClear, false, Sharpen, 1, 3), Win);
    EXPECT_EQ(judge(Unjust, true, Normal, 3, 0), Unjust);
}

TEST_F(BattleTest, ASpecialAimEndsTheBattle) {
    setting.winLossCondition = {.conditions = SWinLossCondition::Conditions::Sharpen,
                                .sharpenEnemyId = 4711, // nobody: the first enemy counts
                                .sharpenHealthRatePermyriad = 3000};
    Begin();
    for (const std::int32_t health : {301, 300}) {
        RunTo(FlowRole::CommandPhase);
        battle.enemyTeam->activeChara().variableStatus().maxHealth = 1000;
        battle.enemyTeam->UpdateHealthAndHud(0, health, VariableCharacterStatus::HealthUpdateReason::Attacked);
        Player().ReserveCommand_Through(CommandThroughCause::Skip);
        Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
        RunTo(FlowRole::TurnEnd);
        EXPECT_EQ(battle.battleResult == BattleManager::Result::PendByClear, health == 300);
    }
    Run(100);
    EXPECT_EQ(battle.battleResult, BattleManager::Result::Win);
    battle.battleSetting.winLossCondition = {.conditions = SWinLossCondition::Conditions::Survival, .survivalTime = 3};
    EXPECT_FALSE(battle.CheckBattleContinuity());
    battle.currentTurn = 3;
    EXPECT_TRUE(battle.CheckBattleContinuity());
}

TEST_F(BattleTest, AKindOfBattleWithoutPhasesEndsAtOnce) {
    setting.spec.mode = BattleSetting::Mode::AssetProfile;
    Begin();
    Run(10);
    EXPECT_TRUE(hasEnded);
    EXPECT_TRUE(engine.Log().empty());
}

TEST(BattlePeerTest, TwoClientsFightTheSameBattleOverABadLink) {
    for (std::int32_t seed = 0; seed < 100; seed++)
        EXPECT_EQ(FindPeerDifference(seed), "");
}

TEST(BattlePeerTest, AForgedSideIsRefusedOrCanBeFought) {
    for (std::int32_t seed = 0; seed < 100; seed++) {
        const BattleRun::Outcome outcome =
            BattleRun{.seed = seed, .isBare = true, .frameTime = [] { return 0.5; }, .isEnemyForged = true}.Play();
        EXPECT_TRUE(outcome.hasEnded) << seed;
        EXPECT_EQ(outcome.log, std::vector<std::string>{}) << seed;
    }
}

TEST(BattlePeerTest, AClientThatSaysNothingCannotHoldUpTheBattle) {
    EXPECT_EQ(FindPeerDifference(1, true), "");
}

TEST(BattleLockstepTest, ABattleIsTheSameAtAnyPaceFromBothSidesAndWithoutPictures) {
    for (std::int32_t seed = 0; seed < 20; seed++)
        EXPECT_EQ(FindDifference(seed), "");
}

}
