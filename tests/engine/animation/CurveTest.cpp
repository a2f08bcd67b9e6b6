#include "engine/animation/AnimationCurve.hpp"
#include "engine/records/Records.hpp"

#include <gtest/gtest.h>

namespace {

TEST(AnimationCurve, IsSmoothBetweenItsKeysAndHoldsOutside) {
    const auto curve = FromJsonText<AnimationCurve>(R"({"keys": [[0, 0], [1, 10, 0, 1e99], [2, 20, 1e99, 0]]})");
    EXPECT_EQ(curve.Evaluate(-1), 0);
    EXPECT_EQ(curve.Evaluate(0.5f), 5);
    EXPECT_LT(curve.Evaluate(0.25f), 2.5f);
    EXPECT_EQ(curve.Evaluate(1.9f), 10) << "a step";
    EXPECT_EQ(curve.Evaluate(9), 20);
    EXPECT_EQ(AnimationCurve().Evaluate(1), 0);
}

}
