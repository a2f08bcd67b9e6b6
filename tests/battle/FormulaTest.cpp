/*
 * Checks the battle's attack, damage, attribute, effect and health formulas against fixed results.
 * The fixture runs a battle to its command phase, clears the conditions and gives the first
 * character of both sides 1000 of everything, so that an expected number follows from what its
 * test sets. Conditions pile up until Only replaces them, and changed stats stay, so the order of
 * the expectations matters.
 */
#include "support/client/BattleTest.hpp"

#include "battle/BattleSystemParam.hpp"
#include "battle/rules/Calculator.hpp"
#include "data/AbilityEffectGroup.hpp"

namespace {

using Btl::Condition;
using Calculator::Damage;
using Calculator::Status;

/// What the formulas come to, worked out by hand. Both players' clients must find exactly that.
class FormulaTest : public BattleTest {
protected:
    FormulaTest() {
        Begin();
        RunTo(FlowRole::CommandPhase);
        battle.conditionManager.emplace(); // without what their abilities began with
        for (TeamStatus* const side : {&player, &enemy})
            side->characterBaseStatus[0] = {.health = 1000,
                                            .strike_atk = 1000,
                                            .shot_atk = 1000,
                                            .strike_def = 1000,
                                            .shot_def = 1000,
                                            .luck = 1000};
        skill.table.assign(SkillStatus::LEVELS, {.power = 50, .critical = 30});
    }

    void Attach(Condition kind, float argument, ConditionSubType type = ConditionSubType::Effect, bool isLocal = true) {
        battle.conditionManager->AttachToCharacter({.attachConditionInfo = {{kind, type, 1}}, .baseDuration = -1},
                                                   argument, isLocal, 0, {isLocal, 0});
    }
    /// Another one takes the place of all that was attached.
    void Only(Condition kind, float argument, ConditionSubType type = ConditionSubType::Effect) {
        battle.conditionManager.emplace();
        Attach(kind, argument, type);
    }

    // These are bound before the constructor's body runs, so Begin must leave both status objects
    // where they are.
    TeamStatus &player = *battle.playerTeam->status, &enemy = *battle.enemyTeam->status;
    BattleSystemParam& param = *BattleSystemParam::Instance();
    SkillStatus skill;
    static constexpr ConditionManager::Owner SELF{true, 0};
};

TEST_F(FormulaTest, RatesMultiplyBeforeValuesAreAdded) {
    Attach(Condition::BaseAttackRate, 10);
    Attach(Condition::AttackRate, 20);
    Attach(Condition::PhysicalAttackRate, 30);
    Attach(Condition::Attack, 50);
    Attach(Condition::PhysicalAttack, 25);
    // The base rate multiplies first, the other two add up before they do: 1000 * 1.1 * 1.5 + 50 +
    // 25. The force attack takes nothing physical: 1000 * 1.1 * 1.2 + 50.
    EXPECT_EQ(Status::AttackOrDefense(player, 0, true, AttackParameterType::StrikeAttack), 1725);
    EXPECT_EQ(Status::AttackOrDefense(player, 0, true, AttackParameterType::ForceAttack), 1370);
    Attach(Condition::Dodge, 150);
    EXPECT_EQ(Status::DodgeRate(player, 0), 1.5);
    Attach(Condition::MarrowfallScoreRate, 50);
    // 501 * 1.5 is 751.5, and the fraction is dropped.
    EXPECT_EQ(Status::MarrowfallScore(player, 0, 501), 751);
}

TEST_F(FormulaTest, AHitDealsWhatAttackDefenceAndConditionsMakeOfIt) {
    param.damageRangeMin = param.damageRangeMax = 100; // no spread
    param.attackCoefficient1 = 0.1f;
    param.attackCoefficient2 = 0.02f;
    const auto deal = [&](bool isCritical = false) {
        return Damage::CalcDamageDealt(skill, 1, isCritical, player, 0, enemy, 0);
    };
    skill.skillAttribute = 99;   // neutral
    EXPECT_EQ(deal(), 1357);     // atan(100) * 1000 * 50 * 0.02, less 13 %
    // Only the end result is cut: 1357.89 * 1.2 is 1629.47, whereas 1357 * 1.2 would give 1628.
    EXPECT_EQ(deal(true), 1629); // 1.2 times as much
    Attach(Condition::SpecialEffectRate, 150);
    EXPECT_EQ(deal(), 2715) << "twice as much at most";
    Attach(Condition::DamageRate, 50);
    EXPECT_EQ(deal(), 4073);
    enemy.characterBaseStatus[0].strike_def = 10'000'000;
    // A tenth of the 1560.8 before defence, times the 2 and the 1.5 of the conditions still
    // attached, is 468.24.
    EXPECT_EQ(deal(), 468) << "a tenth gets through any defence";
    // Level 1 reads the first row. The product now exceeds 32 bits by far, so the limit must apply
    // before it becomes an integer.
    skill.table[0].power = 2'000'000'000;
    EXPECT_EQ(deal(), 999'999'999);
    EXPECT_NEAR(Damage::CriticalRate(skill, 1, player, 0), 0.173553499, 1e-9); // sqrt(240) + log 60 to the base 9
}

TEST_F(FormulaTest, AttributesNeverTurnAnAdvantageIntoItsOpposite) {
    std::int32_t& defender = enemy.variableCharaStatus[0].attribute;
    const auto effect = [&](std::int32_t percent, float ofAttacker, float ofDefender) {
        // The percentage only picks the side, above or below 100, and the last fitting row wins.
        // The defender's attribute is written through a reference, so the formula sees it.
        for (const character_attribute_correlation_master& row : character_attribute_correlation_master::data())
            if (percent > 100 ? row.damage_param > 100 : row.damage_param < 100) {
                skill.skillAttribute = row.atk_attribute_id;
                defender = row.def_attribute_id;
            }
        battle.conditionManager.emplace();
        Attach(Condition::AttributeRate, ofAttacker);
        Attach(Condition::AttributeRate, ofDefender, ConditionSubType::Effect, false);
        return Damage::AttributeEffect(skill, player, 0, enemy, 0);
    };
    const double advantage = effect(150, 0, 0), disadvantage = effect(50, 0, 0);
    EXPECT_GT(advantage, 1);
    EXPECT_LT(disadvantage, 1);
    EXPECT_NEAR(effect(150, 30, 10), advantage + 0.2, 1e-12);
    // An advantage of 1.5, say, less 0.8 would be 0.7, and a disadvantage of 0.5 plus 0.8 would be
    // 1.3: both stop at 1. A worsened disadvantage stops at 0.01 instead of going below zero.
    EXPECT_EQ(effect(150, 0, 80), 1);
    EXPECT_EQ(effect(50, 80, 0), 1);
    EXPECT_EQ(effect(50, 0, 300), 0.01);
}

// Condition means the calculator's functions in here and hides the enumeration, which goes by
// Kind.
TEST_F(FormulaTest, EffectsGrowWithTheirOwnerAndShrinkWithTheirTarget) {
    using Calculator::Condition;
    using enum ConditionSubType;
    using Kind = Btl::Condition;
    const auto argument = [&](float rate, float base, std::uint32_t attribute = 0) {
        Only(Kind::ArgumentRate, rate);
        return Condition::BuffedArgument(attribute, base, SELF);
    };
    EXPECT_EQ(argument(50, 30), 45);
    // 0.55 comes out as 1, but without any rate the 0.5 below stays as it is. A rate of -200
    // leaves one percent.
    EXPECT_EQ(argument(10, 0.5f), 1);
    EXPECT_EQ(argument(0, 0.5f), 0.5f);
    EXPECT_EQ(argument(-200, 500), 5);
    EXPECT_EQ(argument(50, 30, AbilityEffectGroup::ImmutableArgument), 30);

    const auto duration = [&](float buff, std::int32_t base, std::vector<ConditionManager::ConditionBasicInfo> lines) {
        Only(Kind::Poison, buff, Duration);
        return Condition::BuffedDuration({.attachConditionInfo = std::move(lines), .baseDuration = base}, SELF);
    };
    // 3 - 5 stops at 0, and 4.9 is cut to 4. A base of 0 isn't lengthened, nor is the one with a
    // resistance as its second line.
    EXPECT_EQ(duration(-5, 3, {{Kind::Poison}}), 0);
    EXPECT_EQ(duration(1.9f, 3, {{Kind::Poison}}), 4);
    EXPECT_EQ(duration(2, 0, {{Kind::Poison}}), 0);
    EXPECT_EQ(duration(2, 2, {{Kind::Poison}, {Kind::Poison, Resist}}), 2);

    const auto probability = [&](Kind kind, float resist) {
        Only(kind, resist, Resist);
        return Condition::AttachProbability(kind, true, 40, true, 0, SELF);
    };
    // A resistance of 100 halves the chance: 0.4 becomes 0.2 for Stun. A negative one can't raise
    // it above 1, and twice the luck doubles it.
    EXPECT_NEAR(probability(Kind::Stun, 100), 0.2, 1e-12);
    EXPECT_NEAR(probability(Kind::Poison, 100), 0.5, 1e-12);
    EXPECT_EQ(probability(Kind::Poison, -150), 1);
    player.characterBaseStatus[0].luck = 2000;
    EXPECT_NEAR(probability(Kind::Stun, 100), 0.4, 1e-12);
}

TEST_F(FormulaTest, HealthComesAndGoesByRates) {
    VariableCharacterStatus& character = player.variableCharaStatus[0];
    const auto change = [&](Condition kind, float percent, std::int32_t health) {
        Only(kind, percent);
        character.SetHealth(health, VariableCharacterStatus::HealthUpdateReason::Attacked);
        return Damage::HealthRateEffect(kind, player, 0);
    };
    // The rate is taken of the 1000 he can have. Poison would cost 100 but leaves 1, so 5 loses 4;
    // Hellfire takes it all.
    EXPECT_EQ(change(Condition::Poison, 10, 5), -4);
    EXPECT_EQ(change(Condition::Poison, 10, 1), 0);
    EXPECT_EQ(change(Condition::Poison, 10, 0), 0) << "who clenches isn't healed by it";
    EXPECT_EQ(change(Condition::Hellfire, 10, 5), -100);
    EXPECT_EQ(change(Condition::HealthRegeneration, 10, 950), 50);
    EXPECT_EQ(change(Condition::HealthRegeneration, 10, 1200), -200) << "down to what it can have";
    Attach(Condition::RegenelationPowerRate, -150);
    // His health is still 1200, because this only works out a change. With a power rate below -100
    // healing comes to nothing, but never to harm.
    EXPECT_EQ(Damage::HealthRateEffect(Condition::HealthRegeneration, player, 0), -200);
    character.SetHealth(500, VariableCharacterStatus::HealthUpdateReason::Attacked);
    EXPECT_EQ(Damage::HealthRateEffect(Condition::HealthRegeneration, player, 0), 0);
    Only(Condition::RegenelationPowerRate, 50);
    // (5 + 100) * 1.5 is 157.5, cut to 157.
    EXPECT_EQ(Damage::CalcHealValue(5, 10, player, 0), 157);
}

}
