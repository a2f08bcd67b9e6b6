#include "shell/widgets/NumberSprite.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/format/Culture.hpp"

#include <cstdlib>

void NumberSprite::SetValue(std::int32_t value) {
    num = value;
    const std::int64_t amount = std::abs(std::int64_t{num});
    const std::string digits = std::to_string(amount);
    for (std::size_t place = 0; place < targetSprites.size(); place++) {
        Image& image = *targetSprites[place];
        const std::optional<std::size_t> shown = DigitAt(place, digits.size());
        image.GetGameObject().SetActive(shown.has_value());
        if (!shown)
            continue;
        const char digit = *shown < digits.size() ? digits[*shown] : '0';
        const std::string& picture = numberSprites.at(static_cast<std::size_t>(digit - '0'));
        const bool hasChanged = std::exchange(image.sprite, picture) != picture;
        auto* const own = isAnimation ? image.GetGameObject().Get<AnimationContller>() : nullptr;
        if (hasChanged && own)
            StartCoroutine(NumAnimation(own));
        else if (hasChanged && isSimpleAnimation)
            StartCoroutine(SimpleAnimation(&image));
    }
    DrawCommas(amount);
}

/// Which digit, from the left, lies at the place. One beyond the number is a zero before it.
std::optional<std::size_t> NumberSprite::DigitAt(std::size_t place, std::size_t length) const {
    const std::size_t places = targetSprites.size(), free = places > length ? places - length : 0;
    switch (variableNumberState) {
    case VariableNumberStatus::LeftAlign:
        return place < length ? std::optional(place) : std::nullopt;
    case VariableNumberStatus::ZeroPadding:
        return place < free ? length : place - free;
    case VariableNumberStatus::RightAlign:
        return place < free ? std::nullopt : std::optional(place - free);
    default: // a number that is too long would be read as another one
        return place < length && length <= places ? std::optional(length - 1 - place) : std::nullopt;
    }
}

void NumberSprite::DrawCommas(std::int64_t amount) {
    const bool hasCommas = variableNumberState >= VariableNumberStatus::BattleCharaHP;
    const std::string& separator = Culture::Shown().groupSeparator;
    for (std::size_t i = 0; i < commaObject.size(); i++) {
        Image& image = *commaObject[i];
        image.GetGameObject().SetActive(hasCommas && amount >= DrawCommaNum.at(i));
        image.sprite = separator == "." ? "digits/point" : "digits/comma";
        image.SetEnabled(separator == "." || separator == ","); // else a gap parts them
    }
}

void NumberSprite::SetColor(Color color) {
    for (const std::vector<Ref<Image>>* const images : {&targetSprites, &commaObject})
        for (const Ref<Image>& image : *images)
            image->color = color;
}

Routine NumberSprite::NumAnimation(Ref<AnimationContller> digit) {
    animationCount++;
    const Finally over([this] { animationCount--; });
    digit->Play("in");
    do
        co_yield NextFrame;
    while (digit && digit->AnimatorIsPlaying());
}

Routine NumberSprite::SimpleAnimation(Ref<Image> digit) {
    constexpr float DURATION = 0.1f, HEIGHT = 25;
    animationCount++;
    const float end = digit->GetTransform().anchoredPosition.y;
    const Finally home([this, digit, end] {
        animationCount--;
        if (digit)
            digit->GetTransform().anchoredPosition.y = end;
    });
    for (float rest = DURATION; rest > 0; rest -= Clock().DeltaTime()) {
        digit->GetTransform().anchoredPosition.y = end + HEIGHT * rest / DURATION;
        co_yield NextFrame;
    }
}
