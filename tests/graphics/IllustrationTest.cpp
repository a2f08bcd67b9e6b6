#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "graphics/illustration/CharacterAnimationLoopButton.hpp"
#include "graphics/illustration/Figure.hpp"
#include "scenes/tour/TourIllustration.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

#include <cmath>

namespace {

class IllustrationTest : public testing::Test {
protected:
    IllustrationTest() {
        game.RunSeconds(3);
        game.RunUntil([&] { return figure.IsPainted(); });
    }
    ~IllustrationTest() override { EXPECT_EQ(game.Log(), std::vector<std::string>{}); }

    float WhirlSpeed() const { return illustration.BaseAnimationAnimator->GetFloat("Extra_Front_Speed"); }
    void Flick() {
        finger.Press(MIDDLE);
        finger.MoveBy({-400, 0}, 4);
        finger.Release();
    }

    static constexpr Vector2 MIDDLE{540, 1000};
    SmallGame game;
    Finger finger{game};
    CharDetailsAnimation& illustration = game.GoTo<TourIllustration>("TourIllustration").Illustration();
    Figure& figure = *illustration.GetGameObject().GetInChildren<Figure>().at(0);
};

TEST_F(IllustrationTest, TheCharacterStandsWhereTheFileSays) {
    EXPECT_NEAR(figure.GetTransform().LocalPosition().y, 0, 1) << "not where the entry began";
}

TEST_F(IllustrationTest, TheCharacterLooksWhereTheFingerGoes) {
    struct Case {
        Vector2 way;
        float x, y;
    };
    for (const Case& expected :
         {Case{{-300, 0}, -1, 0}, Case{{300, 0}, 1, 0}, Case{{0, 400}, 0, 1}, Case{{0, -400}, 0, -1}}) {
        finger.Press(MIDDLE);
        finger.MoveBy(expected.way, 20);
        game.RunSeconds(0.1);
        EXPECT_NEAR(figure.lookX, expected.x, 0.35f);
        EXPECT_NEAR(figure.lookY, expected.y, 0.35f);
        finger.Release();
        game.RunSeconds(1);
    }
}

TEST_F(IllustrationTest, AnUnsteadyFingerDoesNotThrowTheHeadAbout) {
    finger.Press(MIDDLE);
    for (int i = 0; i < 20; i++) {
        finger.MoveBy({i % 2 ? 6.0f : -6.0f, 20}, 1);
        EXPECT_LT(std::abs(figure.lookX), 0.15f);
    }
    finger.Release();
}

TEST_F(IllustrationTest, TapsAndHoldsDiffer) {
    finger.Press(MIDDLE);
    game.RunSeconds(0.05);
    finger.Release();
    EXPECT_TRUE(illustration.IsTapImage());
    finger.Press(MIDDLE);
    game.RunSeconds(1);
    finger.Release();
    EXPECT_FALSE(illustration.IsTapImage());
    float most = 0;
    for (int i = 0; i < 240; i++) {
        game.Run(1);
        most = std::max(most, figure.joy);
    }
    EXPECT_GT(most, 0.9f) << "being held pleases";
    EXPECT_NEAR(figure.joy, 0, 0.01f);
}

TEST_F(IllustrationTest, TheMouthMovesWithTheVoice) {
    finger.Press(MIDDLE);
    finger.Release();
    float widest = 0;
    int closures = 0;
    bool isOpen = false;
    for (int i = 0; i < 120; i++) {
        game.Run(1);
        const float mouth = figure.Pose().mouth;
        widest = std::max(widest, mouth);
        closures += isOpen && mouth < 0.1f;
        isOpen = mouth > 0.1f;
    }
    EXPECT_GT(widest, 0.3f);
    EXPECT_GT(closures, 0);
    EXPECT_NEAR(figure.Pose().mouth, 0, 0.01f);
}

TEST_F(IllustrationTest, AFlickWhirlsAndSettles) {
    Flick();
    game.RunSeconds(0.4);
    EXPECT_GT(WhirlSpeed(), 5);
    game.RunSeconds(4);
    EXPECT_FLOAT_EQ(WhirlSpeed(), 1);
}

TEST_F(IllustrationTest, ATapInAWhirlLetsItSettle) {
    Flick();
    game.RunSeconds(1);
    finger.Press(MIDDLE);
    finger.Release();
    game.RunSeconds(4);
    EXPECT_FLOAT_EQ(WhirlSpeed(), 1);
}

/// Pushed again on the way there, it whirls on.
TEST_F(IllustrationTest, AWhirlCanEndWhereItsRoundBegins) {
    ChangeAnimationValueClass::ChangeAnimationStruct& whirl = illustration.mChangeAnimationStruct[2];
    whirl.flickStopPositionFlag = true;
    whirl.stateName = "Loop00";
    whirl.waitDecelerationTime = 1;
    const auto part = [&] { return std::fmod(illustration.BaseAnimationAnimator->NormalizedTime(4), 1.0f); };
    for (int push = 0; push < 2; push++) {
        Flick();
        game.RunSeconds(0.8);
        EXPECT_GT(WhirlSpeed(), 5);
        game.RunSeconds(0.5);
        ASSERT_TRUE(game.RunUntil([&] { return part() > 0.9f; }));
    }
    EXPECT_GT(WhirlSpeed(), 5);
    ASSERT_TRUE(game.RunUntil([&] { return WhirlSpeed() == 1; }));
    EXPECT_LT(part(), 0.1f);
}

TEST_F(IllustrationTest, WhatNoLongerAnswersGoesAtItsUsualSpeed) {
    Flick();
    game.RunSeconds(0.4);
    illustration.SetIsFllImage(false);
    EXPECT_FLOAT_EQ(WhirlSpeed(), 1);
    Flick();
    game.RunSeconds(0.4);
    EXPECT_FLOAT_EQ(WhirlSpeed(), 1);
}

TEST_F(IllustrationTest, PicturesSlideWithTheTiltAsFarAsTheyMay) {
    const Transform& petals = illustration.GetGameObject().Find("SceneAnimationTop/Extra_Front/petals")->GetTransform();
    game.GetApplication().GetDevice().gyroscope.attitude = Quaternion::Euler({0, 25, 0});
    game.RunSeconds(0.2);
    const float early = std::abs(petals.LocalPosition().x);
    EXPECT_GT(early, 1);
    game.RunSeconds(10);
    EXPECT_NEAR(std::abs(petals.LocalPosition().x), 110, 0.1f);
    game.GetApplication().GetDevice().gyroscope.attitude = {};
    game.RunSeconds(1);
    EXPECT_NEAR(std::abs(petals.LocalPosition().x), 110, 0.1f) << "level again, they stay";
}

TEST_F(IllustrationTest, WithoutAGyroscopeTheFingerSlidesThem) {
    const Transform& petals = illustration.GetGameObject().Find("SceneAnimationTop/Extra_Front/petals")->GetTransform();
    game.GetApplication().GetDevice().gyroscope.isThere = false;
    finger.Press(MIDDLE);
    finger.MoveBy({400, 0}, 30);
    finger.Release();
    game.RunSeconds(1);
    EXPECT_GT(std::abs(petals.LocalPosition().x), 1);
}

TEST_F(IllustrationTest, TheLoopReturnsOnEveryVisit) {
    const Animator& animator = *illustration.BaseAnimationAnimator;
    for (int visit = 0; visit < 3; visit++) {
        illustration.StartLoopAnimation(true);
        game.RunSeconds(10);
        EXPECT_EQ(animator.CurrentState(), "Loop00");
        illustration.StopLoopAnimation();
        illustration.SetLoopFlag(false);
        game.RunSeconds(2);
        EXPECT_EQ(animator.CurrentState(), "Home");
    }
    illustration.CharacterDetailStopLoopAnimation();
    EXPECT_EQ(animator.CurrentState(), "In");
}

TEST_F(IllustrationTest, TheSwitchShowsWhatItsNextClickDoes) {
    GameObject& object = game.AddObject("switch");
    auto& picture = object.AddChild("picture").Add<Image>();
    auto& button = object.Add<CharacterAnimationLoopButton>();
    button.charaAnimSwitch = &object;
    button.charaAnimSwitchPicPlay = "marks/play", button.charaAnimSwitchPicStop = "marks/pause";
    std::vector<bool> asked;
    button.Setting(true, [&](bool isLoop) { asked.push_back(isLoop); });
    EXPECT_EQ(picture.sprite, "marks/pause");
    button.OnClick();
    EXPECT_EQ(picture.sprite, "marks/play");
    button.OnClick();
    EXPECT_EQ(picture.sprite, "marks/pause");
    EXPECT_EQ(asked, (std::vector<bool>{false, true}));
}

TEST(IllustrationsTest, EveryCharacterHasOne) {
    SmallGame game;
    game.GetApplication().GetRenderer().resolution = {270, 480}; // painted sooner
    auto& page = game.GoTo<TourIllustration>("TourIllustration");
    for (std::size_t i = 0; i < game.GetApplication().GetScenes().GetContent().NamesIn("characters").size(); i++) {
        page.OnStep(1);
        const Figure& figure = *page.Illustration().GetGameObject().GetInChildren<Figure>().at(0);
        EXPECT_TRUE(game.RunUntil([&] { return figure.IsPainted(); })) << figure.sprite;
    }
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST(MakingTest, NobodyWaitsForWhatHeLeaves) {
    TestEngine engine;
    std::promise<void> begun, left;
    std::promise<bool> ended;
    auto making = std::make_unique<Making<int>>();
    making->Begin("slow", [&] {
        begun.set_value();
        ended.set_value(left.get_future().wait_for(std::chrono::seconds(5)) == std::future_status::ready);
        return std::make_shared<int>();
    });
    begun.get_future().wait();
    making.reset();
    left.set_value();
    EXPECT_TRUE(ended.get_future().get());
}

}
