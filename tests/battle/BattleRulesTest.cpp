#include "battle/EventDispatcher.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/rules/ConditionFlag.hpp"
#include "battle/team/RandomGenerator.hpp"
#include "battle/team/VariableTeamStatus.hpp"
#include "engine/math/Exact.hpp"

#include <functional>
#include <gtest/gtest.h>
#include <limits>

namespace {

TEST(BattleRulesTest, GeneratorsOfOneSeedDrawAlikeAndCountTheirDraws) {
    RandomGenerator left(12345), right(-12345), smallest(std::numeric_limits<std::int32_t>::min()),
        greatest(std::numeric_limits<std::int32_t>::max());
    for (int i = 0; i < 200; i++) {
        EXPECT_EQ(left.Next(0, 1000), right.Next(0, 1000));
        const double drawn = smallest.NextDouble();
        EXPECT_EQ(drawn, greatest.NextDouble());
        EXPECT_TRUE(drawn >= 0 && drawn < 1);
        const float spread = left.NextPercent(95, 105, 2);
        EXPECT_TRUE(spread >= 0.95f && spread < 1.05f) << spread;
        EXPECT_EQ(spread, right.NextPercent(95, 105, 2));
    }
    EXPECT_EQ(left.Count(), 400U);
    EXPECT_FALSE(left.NextSuccess(0));
    EXPECT_EQ(left.Count(), 400U) << "nothing to draw for";
    EXPECT_TRUE(left.NextSuccess(1));
    EXPECT_EQ(left.Next(5, 5), 5);
    EXPECT_EQ(left.Count(), 402U);
    EXPECT_ANY_THROW(left.Next(2, 1));
    const std::int32_t wide =
        left.Next(std::numeric_limits<std::int32_t>::min(), std::numeric_limits<std::int32_t>::max());
    EXPECT_NE(wide, left.Next(std::numeric_limits<std::int32_t>::min(), std::numeric_limits<std::int32_t>::max()));
}

TEST(BattleRulesTest, BuffsNeverTakeAParameterBelowOne) {
    using Calculator::Status;
    EXPECT_EQ(Status::CalculateCommonBuffedParam(1100, 75, 50), 1725);
    EXPECT_EQ(Status::CalculateCommonBuffedParam(100, 0, -150), 1);
    EXPECT_EQ(Exact::RoundToDigits(1.2f, 7), 1.2);
}

TEST(BattleRulesTest, FlagsTellSkillAndCosmos) {
    EXPECT_EQ(std::uint64_t(ConditionFlag(4)), 5U);
    EXPECT_EQ(std::uint64_t(ConditionFlag(1)), 0U);
    EXPECT_EQ(ConditionFlag::OfCosmo(7).ToCosmo(), 7);
    EXPECT_EQ(ConditionFlag(ConditionFlag::OfCosmo(2) | ConditionFlag::OfCosmo(5)).ToCosmo(), 2);
    EXPECT_EQ(ConditionFlag().ToCosmo(), 8);
}

TEST(BattleRulesTest, TimeOutsInARowAreCounted) {
    VariableTeamStatus team({CosmoType::A}, 12);
    EXPECT_EQ(team.cosmoLibraryHoldIndices.size(), 7U);
    team.SetDecideInput(ReservedInfo::Through(CommandThroughCause::TimeUp), false);
    team.SetDecideInput(ReservedInfo::Through(CommandThroughCause::TimeUp), false);
    EXPECT_EQ(team.TimeupThroughCount(), 2);
    team.SetDecideInput({CommandType::ChargeSkill, 1, 5}, true);
    EXPECT_EQ(team.TimeupThroughCount(), 0);
    EXPECT_EQ(team.decideCosmoType, CosmoType::B);
    EXPECT_EQ(team.decideCosmo, 5);
}

class Listener : public IEventListener {
public:
    explicit Listener(std::function<void()> onEvent) : onEvent(std::move(onEvent)) {}
    void OnReceiveEvent(const EventParam&) override { onEvent(); }

private:
    std::function<void()> onEvent;
};

TEST(EventDispatcherTest, ListenersMayComeAndGoDuringADelivery) {
    EventDispatcher bus;
    std::string heard;
    Listener late([&] { heard += "late "; }), last([&] { heard += "last "; }), leaving([&] { heard += "leaving "; });
    Listener first([&] {
        heard += "first ";
        bus.Unregister(leaving);
        bus.Register(EventPriority::Lowest, EventParam::Flow, late);
    });
    auto gone = std::make_unique<Listener>([&] { heard += "gone "; });
    bus.Register(EventPriority::Low, EventParam::Flow, last);
    bus.Register(EventPriority::Middle, EventParam::Flow, first);
    bus.Register(EventPriority::Middle, EventParam::Flow, leaving);
    bus.Register(EventPriority::Middle, EventParam::Flow, *gone);
    gone.reset();
    bus.Broadcast({EventParam::Flow});
    EXPECT_EQ(heard, "first last ");
    bus.Broadcast({EventParam::Pause});
    EXPECT_EQ(heard, "first last ");
}

}
