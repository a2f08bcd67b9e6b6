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

/// Written as angles, which have to come back as they were, straight up and down as well.
TEST(RotationCurve, GoesRoundWithoutAStop) {
    RotationCurve curve;
    curve.FromJson(Json::Parse("[[0, [0, 0, 0]], [1, [0, 90, 0]], [2, [0, 180, 0]], [3, [0, -90, 0]]]"));
    const auto angle = [&](float time) { return curve.Evaluate(time, 4).Angles().y; };
    EXPECT_NEAR(angle(1), 90, 0.01);
    EXPECT_NEAR(angle(3.5f), -45, 2);
    EXPECT_NEAR(angle(3.99f) - angle(3.98f), angle(0.02f) - angle(0.01f), 0.1) << "as fast before the end as after it";
    for (const Vector3 angles : {Vector3{90, 30, 0}, {-90, 30, 0}, {20, -170, 60}, {-80, 10, 175}})
        EXPECT_NEAR((Quaternion::Euler(angles).Angles() - angles).Length(), 0, 0.1) << angles.x;
    for (const Vector3 way : {Vector3{0, 0, -1}, {0, 1, 0}, {1, -2, 3}, {-1, 0, 0}})
        EXPECT_NEAR((Quaternion::Look(way).Rotate({0, 0, 1}) - way.Normalized()).Length(), 0, 1e-4) << way.x;
}

}
