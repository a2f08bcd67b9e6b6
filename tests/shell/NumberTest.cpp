#include "shell/widgets/CountUp.hpp"
#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>

namespace {

using Layout = NumberSprite::VariableNumberStatus;

class NumberTest : public testing::Test {
protected:
    NumberSprite& AddNumber(Layout layout, int places) {
        NumberSprite& number = game.AddObject("number").Add<NumberSprite>();
        number.variableNumberState = layout;
        for (int i = 0; i < places; i++)
            number.targetSprites.emplace_back(&number.GetGameObject().AddChild("digit").Add<Image>());
        for (int i = 0; i < 2; i++)
            number.commaObject.emplace_back(&number.GetGameObject().AddChild("comma").Add<Image>());
        return number;
    }

    /// From the left, with a dot for an empty place.
    static std::string Read(const NumberSprite& number) {
        std::string text;
        for (const Ref<Image>& digit : number.targetSprites)
            text += digit->GetGameObject().Active() ? digit->sprite.back() : '.';
        if (number.variableNumberState >= Layout::BattleCharaHP)
            std::ranges::reverse(text);
        for (const Ref<Image>& comma : number.commaObject)
            text += comma->GetGameObject().Active() ? "," : "";
        return text;
    }

    SmallGame game;
};

TEST_F(NumberTest, EachLayoutHasItsPlaces) {
    struct Case {
        Layout layout;
        int places, number;
        std::string shown;
    };
    for (const Case& one : {Case{Layout::LeftAlign, 5, -250, "250.."}, Case{Layout::LeftAlign, 3, 12345, "123"},
                            Case{Layout::ZeroPadding, 5, 42, "00042"}, Case{Layout::ZeroPadding, 3, 12345, "123"},
                            Case{Layout::RightAlign, 5, 42, "...42"}, Case{Layout::BattleCharaHP, 4, 1500, "1500,"},
                            Case{Layout::BattleCharaHP, 4, 12345, "....,"},
                            Case{Layout::BattleCharaDefenceParameter, 7, -1234567, "1234567,,"}}) {
        NumberSprite& number = AddNumber(one.layout, one.places);
        number.SetValue(one.number);
        EXPECT_EQ(Read(number), one.shown);
        EXPECT_EQ(number.Value(), one.number);
    }
}

TEST_F(NumberTest, ThousandsArePartedAsThePlayerIsUsedTo) {
    NumberSprite& number = AddNumber(Layout::BattleCharaHP, 4);
    const auto separator = [&](Language language) {
        game.Speak(language);
        number.SetValue(1263);
        const Image& comma = *number.commaObject[0];
        return comma.Enabled() ? comma.sprite : "a gap";
    };
    EXPECT_EQ(separator(Language::English), "digits/comma");
    EXPECT_EQ(separator(Language::Spanish), "digits/point");
    EXPECT_EQ(separator(Language::French), "a gap");
}

TEST_F(NumberTest, OnlyDigitsThatChangePlayTheirOwnAnimation) {
    NumberSprite& number = AddNumber(Layout::LeftAlign, 3);
    number.SetValue(120);
    std::vector<AnimationContller*> digits;
    for (const Ref<Image>& digit : number.targetSprites) {
        digits.push_back(&digit->GetGameObject().Add<AnimationContller>());
        digits.back()->animator = &digit->GetGameObject().Add<Animator>();
    }
    number.isAnimation = true;
    number.SetValue(150);
    EXPECT_FALSE(digits[0]->AnimatorIsPlaying());
    EXPECT_TRUE(digits[1]->AnimatorIsPlaying());
    EXPECT_TRUE(number.IsAnimating());
    game.RunSeconds(0.3);
    EXPECT_FALSE(number.IsAnimating());
}

TEST_F(NumberTest, CountWaitsForItsDigitsAndEndsOnce) {
    CountUp& count = game.AddObject("count").Add<CountUp>();
    count.numberSprite = &AddNumber(Layout::LeftAlign, 4);
    count.isAnimation = true;
    int ends = 0;
    const Callback end = Free([&ends] { ends++; });
    count.Play(0, 9999, end);
    game.RunSeconds(0.5);
    count.Play(0, 100, end);
    game.RunSeconds(0.9);
    EXPECT_EQ(ends, 0);
    EXPECT_GT(count.numberSprite->Value(), 0);
    EXPECT_LT(count.numberSprite->Value(), 100);
    game.RunSeconds(12);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Read(*count.numberSprite), "100.");
    for (const Ref<Image>& digit : count.numberSprite->targetSprites)
        EXPECT_EQ(digit->GetTransform().anchoredPosition.y, 0);
    count.Play(7, 7, end);
    EXPECT_EQ(ends, 2) << "there is nothing to count";
}

}
