#pragma once

#include "engine/core/Callback.hpp"
#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/AnimationContller.hpp"

#include <optional>

/// A number drawn with a picture for each digit. Of a negative one the amount is drawn.
class NumberSprite : public Component {
public:
    enum class VariableNumberStatus { LeftAlign, ZeroPadding, RightAlign, BattleCharaHP, BattleCharaDefenceParameter };

    std::vector<std::string> numberSprites{"digits/0", "digits/1", "digits/2", "digits/3", "digits/4",
                                           "digits/5", "digits/6", "digits/7", "digits/8", "digits/9"};
    std::vector<Ref<Image>> targetSprites; // the places, from the left; from the right in the two layouts of battles
    std::vector<Ref<Image>> commaObject;   // these two also have separators, each shown from a number on
    std::vector<std::int32_t> DrawCommaNum{1'000, 1'000'000, 1'000'000'000};
    VariableNumberStatus variableNumberState = VariableNumberStatus::LeftAlign;
    bool isSimpleAnimation = false; // digits drop into place when they change
    bool isAnimation = false;       // those with an animation of their own play its state "in" instead
    FIELDS(numberSprites, targetSprites, commaObject, DrawCommaNum, variableNumberState, isSimpleAnimation, isAnimation)

    void Start() override { SetValue(num); }

    std::int32_t Value() const { return num; }
    void SetValue(std::int32_t value);
    void SetColor(Color color);
    bool IsAnimating() const { return animationCount > 0; }

private:
    std::optional<std::size_t> DigitAt(std::size_t place, std::size_t length) const;
    void DrawCommas(std::int64_t amount);
    Routine NumAnimation(Ref<AnimationContller> digit);
    Routine SimpleAnimation(Ref<Image> digit);

    std::int32_t num = 0;
    int animationCount = 0;
};
