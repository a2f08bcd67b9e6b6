#include "scenes/demo/StoryDemoToBeContinued.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/core/FrameClock.hpp"

#include <algorithm>
#include <cmath>

Routine StoryDemoToBeContinued::Play(std::string text, float baseTime) {
    constexpr float WORDS = 0.5f, TAIL = 1;
    Tweens& tweens = Application::Current().GetTweens();
    isPlaying = true;
    const Finally over([card = Ref<StoryDemoToBeContinued>(this)] {
        if (card)
            card->isPlaying = false;
    });
    continuedText->SetText(text);
    continuedText->color.a = 0;
    Tween pulse = ScaleTo(objectHeadImage->GetTransform(), {1.1f, 1, 1}, 1);
    pulse.ease = Ease::OutBack;
    pulse.loop = TweenLoop::PingPong;
    tweens.Start(pulse);
    co_yield GrowProc(baseTime);
    co_yield tweens.Start(ChangeTo(*continuedText, continuedText->color.a, 1, WORDS));
    co_yield tweens.Start(ChangeTo(*objectTailImage, objectTailImage->color.a, 0, TAIL));
}

/// Nobody can hold it for ever.
Routine StoryDemoToBeContinued::GrowProc(float baseTime) {
    constexpr float LONGEST_HOLD = 3, FULL = 1280, SWING = 7;
    Transform &head = objectHeadImage->GetTransform(), &tail = objectTailImage->GetTransform();
    float held = 0, from = 0, grown = 0; // parts of its length: where it was let go, and of what was left then
    while (grown < 1) {
        const float seconds = Clock().DeltaTime();
        if (isHold && held < LONGEST_HOLD) {
            held += seconds;
            from = tail.sizeDelta.x / FULL;
            grown = 0;
            head.localRotation = Quaternion::Euler({0, 0, SWING * std::sin(held * 50)});
        } else {
            grown = std::min(grown + seconds / std::max(baseTime * (1 - from), 0.01f), 1.0f);
            head.localRotation = {};
            tail.sizeDelta.x = FULL * std::lerp(from, 1.0f, EaseValue(Ease::OutCubic, grown));
        }
        co_yield NextFrame;
    }
}
