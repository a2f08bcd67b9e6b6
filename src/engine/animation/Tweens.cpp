#include "engine/animation/Tweens.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>

namespace {

constexpr float PI = std::numbers::pi_v<float>;

float Bounce(float time) {
    constexpr float LENGTH = 2.75f;
    constexpr float MIDDLES[] = {0, 1.5f, 2.25f, 2.625f}, HEIGHTS[] = {0, 0.75f, 0.9375f, 0.984375f};
    const float place = time * LENGTH;
    const int bounce = place < 1 ? 0 : place < 2 ? 1 : place < 2.5f ? 2 : 3;
    const float fromMiddle = place - MIDDLES[bounce];
    return fromMiddle * fromMiddle + HEIGHTS[bounce];
}

template <class T>
T Mix(T from, T to, float progress) {
    return from + (to - from) * progress;
}

/// From where the value stands when the tween begins to run, not when it was made.
template <class T>
Tween Change(Object& owner, T& value, T target, float duration) {
    return {.owner = Ref<Object>(&owner),
            .apply =
                [&value, from = std::optional<T>(), target](float progress) mutable {
                    if (!from)
                        from = value;
                    value = Mix(*from, target, progress);
                },
            .duration = duration};
}

/// Adds its way to the value, so that several can swing at once and all come to rest.
Tween Swinging(Transform& transform, Vector3& value, float duration, std::function<Vector3(float progress)> wayAt) {
    return {.owner = Ref<Object>(&transform),
            .apply =
                [&value, wayAt = std::move(wayAt), last = Vector3()](float progress) mutable {
                    const Vector3 way = wayAt(progress);
                    value += way - std::exchange(last, way);
                },
            .duration = duration,
            .ease = Ease::Linear};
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
    return Change(transform, transform.anchoredPosition, target, duration);
}

Tween ScaleTo(Transform& transform, Vector3 scale, float duration) {
    return Change(transform, transform.localScale, scale, duration);
}

Tween TurnTo(Transform& transform, float degrees, float duration) {
    return {.owner = Ref<Object>(&transform),
            .apply =
                [&transform, from = std::optional<float>(), degrees](float progress) mutable {
                    if (!from)
                        from = std::atan2(transform.localRotation.z, transform.localRotation.w) * 360 / PI;
                    transform.localRotation = Quaternion::Euler({0, 0, Mix(*from, degrees, progress)});
                },
            .duration = duration};
}

Tween ChangeTo(Object& owner, float& value, float target, float duration) {
    return Change(owner, value, target, duration);
}

Tween Punch(Transform& transform, Vector3 strength, float duration, int swings) {
    return Swinging(transform, transform.anchoredPosition, duration,
                    [strength, swings](float progress) { return strength * Swing(progress, swings); });
}

Tween PunchScale(Transform& transform, Vector3 strength, float duration, int swings) {
    return Swinging(transform, transform.localScale, duration,
                    [strength, swings](float progress) { return strength * Swing(progress, swings); });
}

Tween Shake(Transform& transform, float strength, float duration, int swings) {
    return Swinging(transform, transform.anchoredPosition, duration, [strength, swings](float progress) {
        return Vector3{Hither(progress, swings, 1), Hither(progress, swings, 2), 0} * strength;
    });
}
