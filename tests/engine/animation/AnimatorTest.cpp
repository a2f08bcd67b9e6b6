#include "engine/ui/Toolkit.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <cmath>

namespace {

TEST(AnimationCurve, IsSmoothBetweenItsKeysAndHoldsOutside) {
    const AnimationCurve curve({{0, 0, 0, 0}, {1, 10, 0, INFINITY}, {2, 20, INFINITY, 0}});
    EXPECT_EQ(curve.Evaluate(-1), 0);
    EXPECT_EQ(curve.Evaluate(0.5f), 5);
    EXPECT_LT(curve.Evaluate(0.25f), 2.5f);
    EXPECT_EQ(curve.Evaluate(1.9f), 10) << "a step";
    EXPECT_EQ(curve.Evaluate(9), 20);
    EXPECT_EQ(AnimationCurve().Evaluate(1), 0);
}

class Listener : public Component {
public:
    OPERATIONS(OnHit)
    std::string story;
    void OnHit(const std::string& text) { story += text + " "; }
};

class Hook : public StateBehaviour {
public:
    Hook(std::string& story, std::string name) : story(story), name(std::move(name)) {}
    void OnStateEnter(Animator&, int) override { story += "+" + name + " "; }
    void OnStateExit(Animator&, int) override { story += "-" + name + " "; }

private:
    std::string& story;
    std::string name;
};

class AnimatorTest : public testing::Test {
protected:
    static ClipCurve Move(const std::string& field, float from, float to) {
        return {"", "Transform", field, AnimationCurve::Linear(1, from, to)};
    }

    /// Idle stands at x 0; Run moves x from 100 to 200 in a second, round and round.
    AnimatorTest() {
        AnimatorController controller;
        controller.clips = {
            {.name = "Run",
             .length = 1,
             .isLooping = true,
             .curves = {Move("anchoredPosition.x", 100, 200)},
             .events = {{.time = 0.5f, .operation = "OnHit", .text = "step"}}},
            {.name = "Wave", .length = 1, .curves = {Move("anchoredPosition.y", 10, 10)}, .events = {}}};
        controller.parameters = {{"speed", 0, false}, {"jump", 0, true}};
        AnimatorState idle{.name = "Idle", .length = 1, .transitions = {}};
        idle.transitions.push_back(
            {.to = "Run", .duration = 0.5f, .conditions = {{"speed", ConditionMode::Greater, 1}}});
        AnimatorState run{.name = "Run", .clip = "Run", .transitions = {}};
        run.transitions.push_back({.to = "Idle", .exitTime = 2, .conditions = {}});
        for (AnimatorState* state : {&idle, &run})
            state->behaviours.push_back([this, name = state->name] { return std::make_unique<Hook>(hooks, name); });
        controller.layers.push_back({.name = "base", .states = {idle, run}, .anyStateTransitions = {}});
        controller.layers.push_back({.name = "arms",
                                     .weight = 0.5f,
                                     .states = {{.name = "Wave", .clip = "Wave", .transitions = {}}},
                                     .anyStateTransitions = {}});
        animator.SetController(std::make_shared<const AnimatorController>(std::move(controller)));
        engine.Run(1);
    }

    TestEngine engine;
    GameObject& object = engine.AddObject("object");
    Listener& listener = object.Add<Listener>();
    Animator& animator = object.Add<Animator>();
    std::string hooks;
};

TEST_F(AnimatorTest, ReportsAPlayedStateAtOnceAndPosesInTheSameFrame) {
    animator.Play("Run", 0, 0.25f);
    EXPECT_EQ(animator.CurrentState(), "Run");
    EXPECT_EQ(animator.NormalizedTime(), 0.25f);
    EXPECT_EQ(std::exchange(hooks, ""), "+Idle ");
    engine.Run(1);
    EXPECT_NEAR(object.GetTransform().anchoredPosition.x, 126.7f, 0.1f);
    EXPECT_EQ(hooks, "-Idle +Run ");
    animator.Play("Nothing");
    EXPECT_EQ(animator.CurrentState(), "Run");
}

TEST_F(AnimatorTest, MixesStatesAndLayers) {
    EXPECT_FLOAT_EQ(object.GetTransform().anchoredPosition.y, 5) << "half the weight";
    animator.SetFloat("speed", 2);
    engine.RunSeconds(0.25);
    EXPECT_EQ(animator.CurrentState(), "Run");
    EXPECT_NEAR(object.GetTransform().anchoredPosition.x, 60, 8) << "half way from 0 to 125";
}

TEST_F(AnimatorTest, CallsEventsInEveryRoundAndLeavesAtItsExitTime) {
    animator.Play("Run");
    engine.RunSeconds(1.9);
    EXPECT_EQ(listener.story, "step step ");
    EXPECT_GT(animator.NormalizedTime(), 1.8f);
    engine.RunSeconds(0.2);
    EXPECT_EQ(animator.CurrentState(), "Idle");
}

TEST_F(AnimatorTest, HoldsItsPoseWhenItStandsOrIsSwitchedOff) {
    animator.Play("Run", 0, 0.5f);
    animator.speed = 0;
    engine.RunSeconds(1);
    EXPECT_FLOAT_EQ(object.GetTransform().anchoredPosition.x, 150);
    animator.speed = 1;
    animator.SetEnabled(false);
    engine.RunSeconds(1);
    EXPECT_FLOAT_EQ(object.GetTransform().anchoredPosition.x, 150);
}

TEST(Tweens, EndWithTheirOwnerAndStopWithoutCompletion) {
    TestEngine engine;
    GameObject& object = engine.AddObject("object");
    Tweens& tweens = engine.GetApplication().GetTweens();
    std::string story;
    Tween move = MoveTo(object.GetTransform(), {100, 0, 0}, 1);
    move.onComplete = Free([&story] { story += "done "; });
    tweens.Start(move);
    engine.RunSeconds(0.5);
    EXPECT_NEAR(object.GetTransform().anchoredPosition.x, 75, 2);
    engine.RunSeconds(0.6);
    EXPECT_EQ(object.GetTransform().anchoredPosition.x, 100);
    EXPECT_EQ(story, "done ");
    tweens.Stop(tweens.Start(move));
    tweens.Start(move);
    engine.GetApplication().GetObjects().Destroy(object);
    engine.RunSeconds(2);
    EXPECT_EQ(story, "done ");
}

}
