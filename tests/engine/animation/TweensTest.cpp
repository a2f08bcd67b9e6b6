#include "engine/animation/Tweens.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

class TweensTest : public testing::Test {
protected:
    TestEngine engine;
    GameObject& object = engine.AddObject("object");
    Vector3& place = object.GetTransform().anchoredPosition;
    Tweens& tweens = engine.GetApplication().GetTweens();
};

TEST_F(TweensTest, EndWithTheirOwnerAndStopWithoutCompletion) {
    std::string story;
    Tween move = MoveTo(object.GetTransform(), {100, 0, 0}, 1);
    move.onComplete = Free([&story] { story += "done "; });
    tweens.Start(move);
    engine.RunSeconds(0.5);
    EXPECT_NEAR(place.x, 75, 2);
    engine.RunSeconds(0.6);
    EXPECT_EQ(place.x, 100);
    EXPECT_EQ(story, "done ");

    const TweenHandle stopped = tweens.Start(move);
    tweens.Stop(stopped);
    EXPECT_FALSE(stopped->KeepWaiting());
    const TweenHandle orphan = tweens.Start(move);
    engine.GetApplication().GetObjects().Destroy(object);
    engine.RunSeconds(2);
    EXPECT_FALSE(orphan->KeepWaiting());
    EXPECT_EQ(story, "done ");
}

TEST_F(TweensTest, GoRoundAndBackUntilTheyAreStoppedByName) {
    Tween swing = MoveTo(object.GetTransform(), {100, 0, 0}, 1);
    swing.ease = Ease::Linear;
    swing.loop = TweenLoop::PingPong;
    swing.delay = 1;
    swing.name = "swing";
    tweens.Start(swing);
    for (const auto& [seconds, x] : {std::pair(0.75, 0.0f), {0.5, 25.0f}, {1.0, 75.0f}, {1.0, 25.0f}}) {
        engine.RunSeconds(seconds);
        EXPECT_NEAR(place.x, x, 0.1f);
    }
    tweens.StopAll(object.GetTransform(), "other");
    engine.RunSeconds(0.25);
    EXPECT_NEAR(place.x, 50, 0.1f);
    tweens.StopAll(object.GetTransform(), "swing");
    engine.RunSeconds(1);
    EXPECT_NEAR(place.x, 50, 0.1f);
}

TEST_F(TweensTest, BeginWhereTheOneBeforeHasEnded) {
    Tween back = MoveTo(object.GetTransform(), {0, 0, 0}, 0.5f);
    Tween move = MoveTo(object.GetTransform(), {100, 0, 0}, 0.5f);
    back.ease = Ease::Linear;
    move.onComplete = Bound(&object, [this, back] { tweens.Start(back); });
    tweens.Start(move);
    engine.RunSeconds(0.75);
    EXPECT_NEAR(place.x, 50, 5);
    engine.RunSeconds(0.3);
    EXPECT_EQ(place.x, 0);
}

TEST_F(TweensTest, FollowGameTimeUnlessToldOtherwise) {
    float still = 0, moving = 0;
    tweens.Start(ChangeTo(object, still, 1, 0.5f));
    Tween unscaled = ChangeTo(object, moving, 1, 0.5f);
    unscaled.isUnscaled = true;
    tweens.Start(unscaled);
    engine.GetApplication().Clock().timeScale = 0;
    engine.RunSeconds(0.6);
    EXPECT_EQ(still, 0);
    EXPECT_EQ(moving, 1);
}

TEST(Easing, LeadsFromStartToEnd) {
    for (int ease = 0; ease <= static_cast<int>(Ease::Spring); ease++) {
        EXPECT_NEAR(EaseValue(static_cast<Ease>(ease), 0), 0, 1e-6) << ease;
        EXPECT_NEAR(EaseValue(static_cast<Ease>(ease), 1), 1, 1e-6) << ease;
    }
    EXPECT_LT(EaseValue(Ease::InCirc, 0.25f), 0.1f);
    EXPECT_GT(EaseValue(Ease::OutCirc, 0.25f), 0.6f);
    EXPECT_NEAR(EaseValue(Ease::InOutCirc, 0.5f), 0.5f, 1e-6);
    // It touches the ground between its bounces.
    for (const float time : {1 / 2.75f, 2 / 2.75f, 2.5f / 2.75f})
        EXPECT_NEAR(EaseValue(Ease::OutBounce, time), 1, 1e-5);
}

TEST_F(TweensTest, ShakesComeToRestWhereTheyBegan) {
    place = {10, 20, 0};
    tweens.Start(Shake(object.GetTransform(), 30, 0.5f));
    float farthest = 0;
    for (int frame = 0; frame < 60; frame++) {
        engine.Run(1);
        if (frame == 10)
            tweens.Start(Shake(object.GetTransform(), 10, 0.5f)); // hit once more
        farthest = std::max(farthest, std::abs(place.x - 10));
    }
    EXPECT_GT(farthest, 3);
    EXPECT_NEAR(place.x, 10, 1e-3);
    EXPECT_NEAR(place.y, 20, 1e-3);
}

}
