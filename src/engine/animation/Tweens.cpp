#include "engine/animation/Tweens.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float PI = std::numbers::pi_v<float>;

float Bounce(float time) {
    constexpr float STRENGTH = 7.5625f, LENGTH = 2.75f;
    constexpr float STARTS[] = {0, 1.5f, 2.25f, 2.625f}, HEIGHTS[] = {0, 0.75f, 0.9375f, 0.984375f};
    const float place = time * LENGTH;
    const int bounce = place < 1 ? 0 : place < 2 ? 1 : place < 2.5f ? 2 : 3;
    const float fromMiddle = place - STARTS[bounce];
    return STRENGTH * fromMiddle * fromMiddle / (LENGTH * LENGTH) + HEIGHTS[bounce];
}

Vector3 Mix(Vector3 from, Vector3 to, float progress) {
    return from + (to - from) * progress;
}

float Swing(float progress, int swings) {
    return std::sin(progress * PI * static_cast<float>(swings)) * (1 - progress);
}

/// Repeatable, and different for each swing.
float Hither(float progress, int swings, float seed) {
    return Swing(progress, swings) * std::sin(seed + std::floor(progress * static_cast<float>(swings)) * 12.9898f);
}

}

float EaseValue(Ease ease, float time) {
    constexpr float OVERSHOOT = 1.70158f;
    const float rest = 1 - time;
    switch (ease) {
    case Ease::Linear:
        return time;
    case Ease::InQuad:
        return time * time;
    case Ease::OutQuad:
        return 1 - rest * rest;
    case Ease::InOutQuad:
        return time < 0.5f ? 2 * time * time : 1 - 2 * rest * rest;
    case Ease::InCubic:
        return time * time * time;
    case Ease::OutCubic:
        return 1 - rest * rest * rest;
    case Ease::InOutCubic:
        return time < 0.5f ? 4 * time * time * time : 1 - 4 * rest * rest * rest;
    case Ease::OutBack:
        return 1 - rest * rest * ((OVERSHOOT + 1) * rest - OVERSHOOT);
    case Ease::OutBounce:
        return Bounce(time);
    case Ease::OutElastic:
        return time <= 0 || time >= 1 ? time : std::exp2(-10 * time) * std::sin((time * 10 - 0.75f) * 2 * PI / 3) + 1;
    }
    return time;
}

void RunningTween::Advance(float seconds) {
    time += seconds;
    const float running = time - tween.delay;
    if (running < 0)
        return;
    const float rounds = tween.duration > 0 ? running / tween.duration : 1;
    const bool isEnding = tween.loop == TweenLoop::None && rounds >= 1;
    float place = isEnding ? 1 : rounds - std::floor(rounds);
    if (tween.loop == TweenLoop::PingPong && static_cast<long>(rounds) % 2 == 1)
        place = 1 - place;
    Guard("tween", [&] { tween.apply(EaseValue(tween.ease, place)); });
    if (isEnding && !std::exchange(isOver, true))
        RunOnce(tween.onComplete);
}

TweenHandle Tweens::Start(Tween tween) {
    return running.emplace_back(std::make_shared<RunningTween>(std::move(tween)));
}

void Tweens::StopAll(const Object& owner, const std::string& name) {
    for (const TweenHandle& tween : running)
        if (tween->tween.owner.Get() == &owner && (name.empty() || tween->tween.name == name))
            tween->isOver = true;
}

void Tweens::Step(float seconds, float unscaledSeconds) {
    for (std::size_t i = 0; i < running.size(); i++) { // by index: a completion may start the next one
        const TweenHandle tween = running[i];
        if (!tween->tween.owner)
            tween->isOver = true;
        if (!tween->isOver)
            tween->Advance(tween->tween.isUnscaled ? unscaledSeconds : seconds);
    }
    std::erase_if(running, [](const TweenHandle& tween) { return tween->isOver; });
}

Tween MoveTo(Transform& transform, Vector3 target, float duration) {
    return {.owner = Ref<Object>(&transform),
            .apply = [&transform, from = transform.anchoredPosition,
                      target](float progress) { transform.anchoredPosition = Mix(from, target, progress); },
            .duration = duration};
}

Tween ScaleTo(Transform& transform, Vector3 scale, float duration) {
    return {.owner = Ref<Object>(&transform),
            .apply = [&transform, from = transform.localScale,
                      scale](float progress) { transform.localScale = Mix(from, scale, progress); },
            .duration = duration};
}

Tween TurnTo(Transform& transform, float degrees, float duration) {
    const float from = std::atan2(transform.localRotation.z, transform.localRotation.w) * 360 / PI;
    return {.owner = Ref<Object>(&transform),
            .apply =
                [&transform, from, degrees](float progress) {
                    transform.localRotation = Quaternion::Euler({0, 0, from + (degrees - from) * progress});
                },
            .duration = duration};
}

Tween ChangeTo(Object& owner, float& value, float target, float duration) {
    return {.owner = Ref<Object>(&owner),
            .apply = [&value, from = value, target](float progress) { value = from + (target - from) * progress; },
            .duration = duration};
}

Tween Punch(Transform& transform, Vector3 strength, float duration, int swings) {
    return {.owner = Ref<Object>(&transform),
            .apply = [&transform, place = transform.anchoredPosition, strength, swings](
                         float progress) { transform.anchoredPosition = place + strength * Swing(progress, swings); },
            .duration = duration,
            .ease = Ease::Linear};
}

Tween PunchScale(Transform& transform, Vector3 strength, float duration, int swings) {
    return {.owner = Ref<Object>(&transform),
            .apply = [&transform, scale = transform.localScale, strength,
                      swings](float progress) { transform.localScale = scale + strength * Swing(progress, swings); },
            .duration = duration,
            .ease = Ease::Linear};
}

Tween Shake(Transform& transform, float strength, float duration, int swings) {
    return {.owner = Ref<Object>(&transform),
            .apply =
                [&transform, place = transform.anchoredPosition, strength, swings](float progress) {
                    const Vector3 way{Hither(progress, swings, 1), Hither(progress, swings, 2), 0};
                    transform.anchoredPosition = place + way * strength;
                },
            .duration = duration,
            .ease = Ease::Linear};
}
