#include "shell/widgets/TextCountUp.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/format/Format.hpp"
#include "shell/util/Utility.hpp"

void TextCountUp::Setting() {
    text->SetText(Format(format, {Utility::NumberText(num)}));
}

void TextCountUp::Setting(std::int64_t number) {
    num = number;
    Setting();
}

void TextCountUp::Setting(std::int64_t number, const std::string& newFormat) {
    format = newFormat;
    Setting(number);
}

void TextCountUp::Play(std::int64_t min, std::int64_t max, Callback onFinish, float animationTime) {
    StopCoroutine(running);
    endValue = max;
    running =
        StartCoroutine(CountProcess(min, max, std::move(onFinish), animationTime == -1 ? countTime : animationTime));
}

void TextCountUp::Stop() {
    StopCoroutine(running);
    Setting(endValue);
}

Routine TextCountUp::CountProcess(std::int64_t min, std::int64_t max, Callback onFinish, float duration) {
    for (float rest = duration; rest > 0; rest -= Clock().DeltaTime()) {
        const float part = curve.Evaluate(1 - rest / duration);
        Setting(static_cast<std::int64_t>(part * static_cast<float>(max) + (1 - part) * static_cast<float>(min)));
        co_yield NextFrame;
    }
    Setting(max);
    onFinish();
}

TextCountUp& TextCountUpPlayer::Count() const {
    return *GetGameObject().Get<TextCountUp>();
}
