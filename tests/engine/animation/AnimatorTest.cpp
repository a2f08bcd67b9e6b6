#include "engine/animation/Animators.hpp"
#include "engine/core/Objects.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

/// Writes down what it hears, and can do something about it.
class Listener : public Component {
public:
    OPERATIONS(OnHit)
    std::string story;
    std::map<std::string, Callback> answers;

    void OnHit(const std::string& text) {
        story += text + " ";
        answers[text]();
    }
};

class Teller : public StateBehaviour {
public:
    std::string name;
    FIELDS(name)

    void OnStateEnter(Animator& animator, const AnimatorStateInfo& state, int) override {
        EXPECT_EQ(state.shortNameHash, Animator::HashOf(name));
        animator.GetGameObject().Get<Listener>()->OnHit("+" + name);
    }
    void OnStateExit(Animator& animator, const AnimatorStateInfo& state, int) override {
        EXPECT_EQ(state.shortNameHash, Animator::HashOf(name));
        animator.GetGameObject().Get<Listener>()->OnHit("-" + name);
    }
};

/// Run moves x from 100 to 200 in a second, round and round, and Rise moves y to 100 once.
const char* const RUNNER = R"({
    "parameters": [{"name": "speed"}, {"name": "pace", "value": 1}, {"name": "hit", "isTrigger": true}],
    "clips": [
        {"name": "run", "length": 1, "isLooping": true,
         "curves": [{"component": "Transform", "field": "anchoredPosition.x",
                     "curve": {"keys": [[0, 100, 100, 100], [1, 200, 100, 100]]}}],
         "events": [{"time": 0.5, "operation": "OnHit", "text": "step"}]},
        {"name": "rise", "length": 1,
         "curves": [{"component": "Transform", "field": "anchoredPosition.y",
                     "curve": {"keys": [[0, 0, 100, 100], [1, 100, 100, 100]]}}],
         "events": [{"time": 0, "operation": "OnHit", "text": "up"},
                    {"time": 1, "operation": "OnHit", "text": "top"}]},
        {"name": "wave",
         "curves": [{"component": "Transform", "field": "sizeDelta.x", "curve": {"keys": [[0, 10]]}},
                    {"path": "hat", "component": "GameObject", "field": "active", "curve": {"keys": [[0, 0]]}},
                    {"path": "hat", "component": "Transform", "field": "tilt", "curve": {}}]}
    ],
    "layers": [
        {"name": "base",
         "states": [
             {"name": "Idle", "length": 1, "behaviours": [{"class": "Teller", "name": "Idle"}],
              "transitions": [{"to": "Run", "duration": 0.5,
                               "conditions": [{"parameter": "speed", "mode": 2, "threshold": 1}]}]},
             {"name": "Run", "clip": "run", "speedParameter": "pace",
              "behaviours": [{"class": "Teller", "name": "Run"}, {"class": "Nobody"}],
              "transitions": [{"to": "Idle", "exitTime": 2, "duration": 0.2}]},
             {"name": "Rise", "clip": "rise"},
             {"name": "Hurt", "length": 1}
         ],
         "anyStateTransitions": [{"to": "Hurt", "conditions": [{"parameter": "hit"}]}]},
        {"name": "arms", "weight": 0.5, "states": [{"name": "Wave", "clip": "wave"}]}
    ]
})";

class AnimatorTest : public testing::Test {
protected:
    static TypeTable Types() {
        TypeTable types;
        types.AddBehaviour<Teller>();
        return types;
    }
    static Content Files() {
        Content content;
        content.Add("animators/Runner.json", RUNNER);
        return content;
    }
    AnimatorTest() {
        animator.controllerName = "Runner";
        engine.Run(1);
        TakeStory();
    }
    std::string TakeStory() { return std::exchange(listener.story, ""); }
    std::size_t LinesWith(const std::string& text) const {
        return static_cast<std::size_t>(std::ranges::count_if(
            engine.Log(), [&text](const std::string& line) { return line.find(text) != line.npos; }));
    }

    TestEngine engine{Types(), Files()};
    GameObject& object = engine.AddObject("object");
    GameObject& hat = object.AddChild("hat");
    Listener& listener = object.Add<Listener>();
    Animator& animator = object.Add<Animator>();
    const Vector3& place = object.GetTransform().anchoredPosition;
};

TEST_F(AnimatorTest, ReportsAPlayedStateAtOnceAndPosesInTheSameFrame) {
    animator.Play("Run", 0, 0.25f);
    EXPECT_EQ(animator.CurrentState(), "Run");
    EXPECT_EQ(animator.NormalizedTime(), 0.25f);
    EXPECT_EQ(TakeStory(), "");
    engine.Run(1);
    EXPECT_FLOAT_EQ(place.x, 125) << "exactly as it was played";
    EXPECT_EQ(TakeStory(), "-Idle +Run ");
    animator.Play("Nothing");
    EXPECT_EQ(animator.CurrentState(), "Run");
    animator.Play("Idle");
    animator.Play("Run");
    engine.Run(1);
    EXPECT_EQ(TakeStory(), "-Run +Run ") << "Idle never came to be";
}

TEST_F(AnimatorTest, MixesStatesAndLayers) {
    EXPECT_FLOAT_EQ(object.GetTransform().sizeDelta.x, 5) << "half the weight";
    EXPECT_FALSE(hat.Active());
    animator.SetFloat("speed", 2);
    engine.RunSeconds(0.25);
    EXPECT_EQ(animator.CurrentState(), "Run");
    EXPECT_NEAR(place.x, 60, 8) << "half way from 0 to 125";
    animator.SetLayerWeight(1, 0);
    engine.Run(1);
    EXPECT_FLOAT_EQ(object.GetTransform().sizeDelta.x, 0);
    object.GetTransform().sizeDelta.x = 7;
    engine.Run(1);
    EXPECT_FLOAT_EQ(object.GetTransform().sizeDelta.x, 7) << "a layer without weight moves nothing";
}

TEST_F(AnimatorTest, GivesBackWhatOnlyTheStateBeforeHasMoved) {
    animator.Play("Rise", 0, 1);
    engine.Run(1);
    EXPECT_EQ(place.y, 100);
    animator.Play("Run", 0, 1.99f);
    engine.Run(2);
    EXPECT_EQ(place.y, 0);
    EXPECT_EQ(animator.CurrentState(), "Idle");
    engine.RunSeconds(0.3);
    EXPECT_EQ(place.x, 0);
}

TEST_F(AnimatorTest, CallsEventsOnceInEveryRoundAndLeavesAtItsExitTime) {
    animator.Play("Run");
    engine.RunSeconds(1.9);
    EXPECT_EQ(TakeStory(), "-Idle +Run step step ");
    EXPECT_GT(animator.NormalizedTime(), 1.8f);
    engine.RunSeconds(0.2);
    EXPECT_EQ(animator.CurrentState(), "Idle");
    TakeStory();
    animator.speed = 99999;
    animator.Play("Rise");
    engine.Run(3);
    EXPECT_EQ(TakeStory(), "-Idle up top ");
    animator.Play("Run");
    engine.Run(2);
    EXPECT_EQ(TakeStory(), "+Run step -Run +Idle ") << "however many rounds it takes in its last frame";
}

TEST_F(AnimatorTest, FollowsATriggerOnce) {
    animator.SetTrigger("hit");
    engine.Run(1);
    EXPECT_EQ(animator.CurrentState(), "Hurt");
    engine.RunSeconds(0.5);
    EXPECT_GT(animator.NormalizedTime(), 0.4f);
    animator.SetTrigger("hit");
    engine.Run(1);
    EXPECT_EQ(animator.NormalizedTime(), 0) << "from the start";
    animator.Play("Idle");
    engine.RunSeconds(0.5);
    EXPECT_EQ(animator.CurrentState(), "Idle");
}

TEST_F(AnimatorTest, FinishesATransitionBeforeItBeginsTheNext) {
    animator.SetFloat("speed", 2);
    engine.RunSeconds(0.25);
    animator.SetTrigger("hit");
    engine.Run(1);
    EXPECT_EQ(animator.CurrentState(), "Run");
    engine.RunSeconds(0.3);
    EXPECT_EQ(animator.CurrentState(), "Hurt");
}

TEST_F(AnimatorTest, HoldsItsPoseWhenItStandsOrIsSwitchedOff) {
    animator.Play("Run", 0, 0.5f);
    animator.SetFloat("pace", 0);
    engine.RunSeconds(1);
    EXPECT_FLOAT_EQ(place.x, 150);
    animator.SetFloat("pace", 1);
    animator.speed = 0;
    engine.RunSeconds(1);
    EXPECT_FLOAT_EQ(place.x, 150);
    animator.speed = 1;
    animator.SetEnabled(false);
    engine.RunSeconds(1);
    EXPECT_FLOAT_EQ(place.x, 150);
    animator.SetEnabled(true);
    engine.RunSeconds(0.25);
    EXPECT_NEAR(place.x, 175, 1) << "goes on where it was";
}

TEST_F(AnimatorTest, MayBePlayedAndChangedFromInsideItsOwnHooksAndEvents) {
    const auto bigger = [] {
        AnimatorController controller;
        controller.layers.resize(9);
        controller.layers[0].states = {{.name = "Other", .length = 1, .transitions = {}, .behaviours = {}}};
        return std::make_shared<const AnimatorController>(controller);
    };
    listener.answers["+Run"] = Bound(&animator, [this] { animator.Play("Rise"); });
    listener.answers["up"] = Bound(&animator, [this] { animator.Play("Idle"); });
    animator.Play("Run");
    engine.Run(4);
    EXPECT_EQ(TakeStory(), "-Idle +Run -Run up +Idle ");
    EXPECT_EQ(animator.CurrentState(), "Idle");

    for (const std::string moment : {"-Idle", "step"}) {
        listener.answers = {{moment, Bound(&animator, [this, bigger] { animator.SetController(bigger()); })}};
        animator.controllerName = moment; // no such file
        engine.Run(1);
        animator.controllerName = "Runner";
        engine.Run(1);
        animator.Play("Run", 0, 0.45f);
        engine.Run(5);
        EXPECT_EQ(animator.CurrentState(), "Other") << moment;
    }
    listener.answers.clear();
}

TEST_F(AnimatorTest, MayEndInsideItsOwnHooksAndEvents) {
    for (const std::string moment : {"+Run", "step"}) {
        GameObject& doomed = engine.AddObject("doomed");
        Listener& hearing = doomed.Add<Listener>();
        hearing.answers[moment] =
            Bound(&doomed, [this, &doomed] { engine.GetApplication().GetObjects().DestroyImmediate(doomed); });
        Animator& running = doomed.Add<Animator>();
        running.controllerName = "Runner";
        running.Play("Run", 0, 0.49f);
        const Ref<Animator> reference(&running);
        engine.Run(2);
        EXPECT_FALSE(reference) << moment;
    }
}

TEST_F(AnimatorTest, PlaysOtherClipsInTheirPlace) {
    AnimationClip still{.name = "still", .length = 1, .curves = {}, .events = {}};
    still.curves = {{"", "Transform", "anchoredPosition.x", AnimationCurve::Linear(1, 7, 7)}};
    const auto overrides =
        std::make_shared<AnimatorOverrideController>(engine.GetApplication().GetAnimators().Load("Runner"));
    overrides->Override("run", std::make_shared<const AnimationClip>(still));
    EXPECT_EQ(overrides->pairs[0].original, "run");
    animator.SetController(overrides);
    animator.Play("Run");
    engine.Run(2);
    EXPECT_FLOAT_EQ(place.x, 7);
    overrides->Override("run", nullptr);
    engine.Run(2);
    EXPECT_FLOAT_EQ(place.x, 7) << "until it is entered once more";
    animator.Play("Run");
    engine.Run(2);
    EXPECT_GT(place.x, 100);
}

TEST_F(AnimatorTest, TurnsLimbsWithoutBendingThemAndMixesClipsRoundADirection) {
    const auto still = [](const std::string& name, Vector3 angles) {
        AnimationClip clip{.name = name, .length = 1, .curves = {}, .events = {}};
        clip.rotations = {{"hat", RotationCurve({{0, Quaternion::Euler(angles)}})}};
        return clip;
    };
    AnimatorController controller;
    controller.parameters = {{"side"}, {"wind", 1}};
    controller.clips = {still("down", {170, 0, 0}), still("up", {-170, 0, 0}),   still("left", {0, 0, 40}),
                        still("back", {40, 0, 0}),  still("right", {0, 0, -40}), still("front", {-40, 0, 0})};
    controller.layers.resize(1);
    controller.layers[0].states = {{.name = "Down", .clip = "down", .transitions = {}, .behaviours = {}},
                                   {.name = "Up", .clip = "up", .transitions = {}, .behaviours = {}},
                                   {.name = "Sway", .transitions = {}, .behaviours = {}}};
    AnimatorState& sway = controller.layers[0].states[2];
    sway.round = {{"left", 0}, {"back", 0.25f}, {"right", 0.5f}, {"front", 0.75f}};
    sway.placeParameter = "side";
    sway.shareParameter = "wind";
    animator.SetController(std::make_shared<const AnimatorController>(controller));
    const auto up = [&] { return hat.GetTransform().localRotation.Rotate({0, 1, 0}); };

    engine.Run(1);
    animator.CrossFade("Up", 0.5f);
    engine.RunSeconds(0.25);
    EXPECT_NEAR(up().Length(), 1, 1e-4);
    EXPECT_NEAR(up().y, -1, 0.01) << "the nearer way, through 180 degrees and not back through 0";

    struct Case {
        float side, wind;
        Vector3 angles;
    };
    animator.Play("Sway");
    for (const Case& asked :
         {Case{0, 1, {0, 0, 40}}, {0.25f, 0.5f, {20, 0, 0}}, {0.875f, 1, {-20, 0, 20}}, {0.5f, 0, {}}}) {
        animator.SetFloat("side", asked.side);
        animator.SetFloat("wind", asked.wind);
        engine.Run(1);
        const Vector3 expected = Quaternion::Euler(asked.angles).Rotate({0, 1, 0});
        EXPECT_NEAR((up() - expected).Length(), 0, 0.05) << asked.side;
    }
}

TEST_F(AnimatorTest, ReportsWhatItsFileNamesInVainOnce) {
    animator.Play("Run");
    engine.Run(2);
    animator.Play("Idle");
    engine.Run(2);
    animator.Play("Run");
    engine.Run(2);
    EXPECT_EQ(LinesWith("lacks hat:Transform.tilt"), 1U);
    EXPECT_EQ(LinesWith("no state behaviour is called Nobody"), 1U);
    animator.controllerName = "Missing";
    engine.Run(2);
    EXPECT_EQ(LinesWith("no content animators/Missing.json"), 1U);
    EXPECT_FALSE(animator.HasState("Run"));
    EXPECT_EQ(animator.NormalizedTime(), 1) << "a missing state is over";
}

}
