#include "engine/core/Objects.hpp"
#include "engine/device/Device.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/UIParameter.hpp"
#include "shell/widgets/AnimationNotifier.hpp"
#include "shell/widgets/AnimatorLayerWeightChanger.hpp"
#include "shell/widgets/AnimatorWaiter.hpp"
#include "support/client/SystemSounds.hpp"
#include "support/client/TestGame.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

namespace {

class Receiver : public Component, public AnimationNotifier::IReceiver {
public:
    std::string story;
    void OnEnter(Animator&, const AnimatorStateInfo&, int) override { story += "enter "; }
    void OnExit(Animator&, const AnimatorStateInfo&, int) override { story += "exit "; }
};

/// Half a second from dark to light; "flash" goes on to "on" by itself, which "glow" does not.
const char* const LAMP = R"({
    "clips": [
        {"name": "light", "length": 0.5,
         "curves": [{"component": "Image", "field": "color.a", "curve": {"keys": [[0, 0, 0, 2], [0.5, 1, 2, 0]]}}],
         "events": [{"time": 0.1, "operation": "CallKeyAnimationFunction", "text": "spark"},
                    {"time": 0.1, "operation": "CallAnimationFunction", "number": 3},
                    {"time": 0.1, "operation": "PlaySystemSound", "number": 14}]}
    ],
    "layers": [
        {"states": [
            {"name": "off", "length": 1, "behaviours": [{"class": "AnimationNotifier"}]},
            {"name": "glow", "clip": "light"},
            {"name": "flash", "clip": "light", "transitions": [{"to": "on", "exitTime": 1}]},
            {"name": "on", "length": 1},
            {"name": "rest", "clip": "light", "behaviours": [{"class": "AutoDisableAnimator", "disableOnEnter": true}]}
        ]},
        {"weight": 0, "states": [{"name": "none"}, {"name": "glow", "clip": "light"}]}
    ]
})";

/// Comes in from below.
const char* const SCREEN = R"({
    "clips": [
        {"name": "rise", "length": 0.4,
         "curves": [{"component": "Transform", "field": "anchoredPosition.y",
                     "curve": {"keys": [[0, -1000, 0, 2500], [0.4, 0, 2500, 0]]}}]}
    ],
    "layers": [{"states": [{"name": "wait"}, {"name": "in", "clip": "rise"}]}]
})";

class AnimationTest : public testing::Test {
protected:
    static Content Files() {
        Content content = GameContent(CONTENT_FOLDER);
        content.Add("animators/Lamp.json", LAMP);
        content.Add("animators/Screen.json", SCREEN);
        content.Add("animators/Sizes.json", R"({
            "clips": [{"name": "small", "curves": [{"component": "Transform", "field": "sizeDelta.x", "curve": {"keys": [[0, 600]]}}]},
                      {"name": "large", "curves": [{"component": "Transform", "field": "sizeDelta.x", "curve": {"keys": [[0, 900]]}}]}],
            "layers": [{"states": [{"name": "rest"}, {"name": "sizeS", "clip": "small"}, {"name": "sizeL", "clip": "large"}]}]
        })");
        content.Add("scenes/Sized.json", R"({
            "component": "CommonDialog", "dialogText": {"position": [0, 0], "size": [500, 300]},
            "sceneObject.add": {"Animator": {"controllerName": "Sizes"}},
            "animationContller": {"animator": "sceneObject"}
        })");
        content.Add("scenes/Rising.json", R"({
            "component": "TourScreen",
            "sceneObject.add": {"Animator": {"controllerName": "Screen"}},
            "animationContller": {"animator": "sceneObject"}
        })");
        return content;
    }
    AnimationTest() {
        animator.controllerName = "Lamp";
        contller.animator = &animator;
        lamp.SetActive(true);
    }
    static GameObject& AddHidden(TestEngine& engine) {
        GameObject& object = engine.AddObject("lamp");
        object.SetActive(false);
        return object;
    }

    TestGame engine{GameTypes(), Files()};
    GameObject& lamp = AddHidden(engine);
    Image& image = lamp.Add<Image>();
    Receiver& receiver = lamp.Add<Receiver>();
    Animator& animator = lamp.Add<Animator>();
    AnimationContller& contller = lamp.Add<AnimationContller>();
};

TEST_F(AnimationTest, StaysAsItIsAtTheEndWithTheAnimatorOff) {
    EXPECT_FALSE(contller.AnimatorIsPlaying());
    contller.Play("glow");
    engine.RunSeconds(0.25);
    contller.Play("glow");
    EXPECT_EQ(contller.AnimatorPlayingTime(), 0);
    engine.RunSeconds(0.4);
    EXPECT_TRUE(contller.AnimatorIsPlaying()) << "the first one's end doesn't count any more";
    engine.RunSeconds(0.2);
    EXPECT_FALSE(contller.AnimatorIsPlaying());
    EXPECT_FALSE(contller.Enable());
    EXPECT_EQ(contller.NowState(), "");
    EXPECT_EQ(image.color.a, 1);

    contller.Play("glow", false, 0.5f);
    engine.RunSeconds(0.5);
    EXPECT_NEAR(image.color.a, 0.5f, 0.05f);
    contller.Skip();
    engine.Run(2);
    EXPECT_FALSE(contller.Enable());
    contller.Play("glow", false, 1, true);
    engine.RunSeconds(1);
    EXPECT_TRUE(contller.Enable()) << "one that loops goes on";
}

TEST_F(AnimationTest, NobodyWaitsForAnEndThatCannotCome) {
    const auto isOver = [this] {
        engine.Run(2);
        return !contller.AnimatorIsPlaying() && contller.NowState().empty();
    };
    contller.Play("glow");
    engine.Run(2);
    contller.Play("missing");
    EXPECT_FALSE(contller.AnimatorIsPlaying());
    EXPECT_TRUE(isOver());
    EXPECT_FALSE(contller.Enable());

    contller.Play("flash");
    engine.RunSeconds(0.5);
    EXPECT_TRUE(isOver()) << "it went on to another state";
    EXPECT_EQ(animator.CurrentState(), "on");
    EXPECT_TRUE(contller.Enable());

    contller.Play("glow");
    contller.SetEnabled(false);
    EXPECT_TRUE(isOver());
    contller.SetEnabled(true);
    contller.Play("glow");
    engine.GetApplication().GetObjects().Destroy(animator);
    engine.Run(1);
    EXPECT_TRUE(isOver());
    contller.Play("glow");
    EXPECT_FALSE(contller.AnimatorIsPlaying());
}

TEST_F(AnimationTest, DesignatedPlayEndsOnlyInItsState) {
    contller.SetDesignationEndStateName("glow");
    contller.PlayDesignation("flash");
    engine.RunSeconds(0.6);
    EXPECT_TRUE(contller.Enable());
    EXPECT_EQ(contller.NowState(), "flash");
    contller.PlayDesignation("glow");
    engine.RunSeconds(0.6);
    EXPECT_FALSE(contller.Enable());
}

TEST_F(AnimationTest, OnlyWholeScreensHaveTheSpeedThatSavesEnergy) {
    const float savingSpeed = GeneralRoot::Instance()->GetUIParameter()->EnergyConservationAnimationSpeed;
    engine.GetApplication().GetDevice().targetFrameRate = 30;
    contller.Play("glow", false, 2);
    EXPECT_EQ(contller.MotionSpeed(), 2);
    contller.SetSceneAnimation();
    contller.Play("glow", false, 2);
    EXPECT_EQ(contller.MotionSpeed(), savingSpeed);
    engine.GetApplication().GetDevice().targetFrameRate = 60;
    contller.Play("glow", false, 2);
    EXPECT_EQ(contller.MotionSpeed(), 2);
}

TEST_F(AnimationTest, ClipsCallActionsByKeyAndSounds) {
    std::string story;
    contller.AddFunctionEvent("spark", Free([&story] { story += "first "; }));
    contller.AddFunctionEvent("spark", Free([&story] { story += "second "; }));
    contller.Play("glow");
    EXPECT_EQ(contller.AnimatorFunctionIndex(), -1);
    engine.RunSeconds(0.2);
    EXPECT_EQ(story, "first ");
    EXPECT_EQ(contller.AnimatorFunctionIndex(), 3);
    EXPECT_TRUE(WasHeard(SystemSound::sys_tap_xs));
}

TEST_F(AnimationTest, StatesTellReceiversAndSwitchTheirAnimatorOff) {
    animator.SetEnabled(true);
    engine.Run(2);
    EXPECT_EQ(receiver.story, "enter ");
    animator.Play("rest", 0, 1);
    engine.Run(1);
    EXPECT_EQ(receiver.story, "enter exit ");
    EXPECT_FALSE(animator.Enabled());
    EXPECT_EQ(image.color.a, 1) << "the pose of the state that it rests in";
}

TEST_F(AnimationTest, LayersTakeTheirWeight) {
    image.color.a = 0;
    animator.SetEnabled(true);
    animator.Play("glow", 1, 1);
    engine.Run(1);
    EXPECT_EQ(image.color.a, 0);
    lamp.Add<AnimatorLayerWeightChanger>();
    engine.Run(1);
    EXPECT_EQ(image.color.a, 0.5f);
    contller.SetLayerIndex(1);
    contller.Play("glow");
    engine.RunSeconds(0.6);
    EXPECT_EQ(image.color.a, 1);

    const Ref<AnimatorLayerWeightChanger> useless = &engine.AddObject("plain").Add<AnimatorLayerWeightChanger>();
    engine.Run(1);
    EXPECT_FALSE(useless);
}

TEST_F(AnimationTest, ScreensComeInByTheAnimatorOfTheirFile) {
    GeneralRoot::Instance()->Picture()->SetForcePowerSetting(true); // at full speed, whatever the settings say
    SceneRoot& root = *SceneRoot::Instance();
    TapTo("Rising");
    const auto comesIn = [&root] {
        return root.ActiveScene() && root.ActiveScene()->GetSceneState() == SceneState::In;
    };
    for (int frame = 0; frame < 60 && !comesIn(); frame++)
        engine.Run(1);
    ASSERT_TRUE(comesIn());
    const Transform& content = root.ActiveScene()->sceneObject->GetTransform();
    engine.RunSeconds(0.2);
    EXPECT_NEAR(content.anchoredPosition.y, -500, 100);
    engine.RunSeconds(0.3);
    EXPECT_EQ(content.anchoredPosition.y, 0);
    EXPECT_EQ(root.ActiveScene()->GetSceneState(), SceneState::Wait);
    EXPECT_EQ(engine.Log(), std::vector<std::string>());
}

TEST_F(AnimationTest, WaiterSeesStatesComeAndGo) {
    AnimatorWaiter& waiter = engine.AddObject("waiter").Add<AnimatorWaiter>();
    std::string story;
    const auto tell = [&story](const std::string& what) { return Free([&story, what] { story += what + " "; }); };
    animator.SetEnabled(true);
    const int ended = waiter.WaitUntilExit(animator, 0, "glow", tell("ended"));
    waiter.WaitUntilEnter(animator, 0, "glow", tell("started"));
    const int never = waiter.WaitUntilExit(animator, 0, Animator::HashOf("never"), tell("never"));
    engine.Run(2);
    EXPECT_EQ(story, "");
    animator.Play("glow");
    engine.Run(1);
    EXPECT_EQ(story, "started ");
    animator.Play("on");
    EXPECT_TRUE(waiter.IsWaiting(ended));
    engine.Run(1);
    EXPECT_EQ(story, "started ended ");
    EXPECT_FALSE(waiter.IsWaiting(ended));
    EXPECT_TRUE(waiter.IsWaiting(never));
    engine.GetApplication().GetObjects().Destroy(lamp);
    engine.Run(2);
    EXPECT_FALSE(waiter.IsWaiting(never)) << "its animator is gone";
}

TEST_F(AnimationTest, DialogTakesTheSizeThatItsTextNeeds) {
    for (const auto& [height, width] : {std::pair(300.0f, 600.0f), {301.0f, 900.0f}}) {
        OpenDialog<CommonDialog>(
            [height](CommonDialog& dialog) {
                dialog.SetupNotice("Really?");
                dialog.dialogText->GetTransform().sizeDelta.y = height;
            },
            {}, "Sized");
        engine.RunSeconds(1);
        EXPECT_EQ(engine.TopDialog().sceneObject->GetTransform().sizeDelta.x, width);
        engine.PressBackKey();
    }
}

}
