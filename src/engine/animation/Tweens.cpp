/*
 * Moves values over time. Step hands the passed seconds to each tween, Advance turns them into a
 * place between 0 and 1, EaseValue bends that place, and the tween's apply writes the result.
 * Stopping, finishing or losing the owner only sets isOver; the tween leaves the list at the end
 * of a Step. The builders below differ in what apply remembers: a starting value, or the way it
 * added last.
 */
#include "engine/animation/Tweens.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <optional>

namespace {

constexpr float PI = std::numbers::pi_v<float>;

// From rest; the other two ways of each curve follow from it.

template <int POWER>
float InPower(float time) {
    float value = 1;
    for (int i = 0; i < POWER; i++)
        value *= time;
    return value;
}

float InSine(float time) {
    return 1 - std::cos(time * PI / 2);
}

// The formula alone gives about 0.001 at 0, so the start is set to 0 outright.
float InExpo(float time) {
    return time <= 0 ? 0 : std::exp2(10 * (time - 1));
}

float InCirc(float time) {
    return 1 - std::sqrt(std::max(1 - time * time, 0.0f));
}

// Four parabolas, read backwards from the end. At time 0.5 the place is 1.375, in bounce 1, which
// has its middle at 1.5: 1 - 0.015625 - 0.75 = 0.234375. At time 0 the last bounce gives exactly
// 0.
float InBounce(float time) {
    constexpr float LENGTH = 2.75f;
    constexpr float MIDDLES[] = {0, 1.5f, 2.25f, 2.625f}, HEIGHTS[] = {0, 0.75f, 0.9375f, 0.984375f};
    const float place = (1 - time) * LENGTH;
    const int bounce = place < 1 ? 0 : place < 2 ? 1 : place < 2.5f ? 2 : 3;
    const float fromMiddle = place - MIDDLES[bounce];
    return 1 - fromMiddle * fromMiddle - HEIGHTS[bounce];
}

// Below 0 until time is about 0.63, so the value first draws back.
float InBack(float time) {
    constexpr float OVERSHOOT = 1.70158f;
    return time * time * ((OVERSHOOT + 1) * time - OVERSHOOT);
}

float InElastic(float time) {
    // At 0 the formula would give about -0.0005 and not 0, so both ends are returned as they are.
    if (time <= 0 || time >= 1)
        return time;
    return -std::exp2(10 * (time - 1)) * std::sin((9.25f - 10 * time) * 2 * PI / 3);
}

// The sine has no part at either end: it is 0 at time 0, and its factor is 0 at time 1, which
// leaves exactly 0 and 1.
float Spring(float time) {
    const float rest = 1 - time;
    return (std::sin(time * PI * (0.2f + 2.5f * InPower<3>(time))) * std::pow(rest, 2.2f) + time) * (1 + 1.2f * rest);
}

// EaseValue finds a curve by its position here, so a new one needs its In, Out and InOut entries
// at the same place in the enum.
constexpr std::array IN_CURVES{InPower<2>, InPower<3>, InPower<4>, InPower<5>, InSine,
                               InExpo,     InCirc,     InBounce,   InBack,     InElastic}; // as in Ease

template <class T>
T Mix(T from, T to, float progress) {
    return from + (to - from) * progress;
}

/// From where the value stands when the tween begins to run, not when it was made.
template <class T>
Tween Change(Object& owner, T& value, T target, float duration) {
    // The lambda holds the value by reference, so the value must live as long as the owner. Step
    // checks the owner before it calls apply.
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
    // The way must be 0 at progress 1, or the value doesn't return to where it was. The ease is
    // linear because wayAt shapes the whole course itself.
    return {.owner = Ref<Object>(&transform),
            .apply =
                [&value, wayAt = std::move(wayAt), last = Vector3()](float progress) mutable {
                    const Vector3 way = wayAt(progress);
                    // Only the difference to the last way is added: ways of 3, 1 and 0 change the
                    // value by 3, -2 and -1. What others do to the value in the meantime is kept.
                    value += way - std::exchange(last, way);
                },
            .duration = duration,
            .ease = Ease::Linear};
}

// With 5 swings it stands at 0.9 at progress 0.1 and at -0.7 at 0.3, and it passes 0 at every
// fifth.
float Swing(float progress, int swings) {
    return std::sin(progress * PI * static_cast<float>(swings)) * (1 - progress);
}

/// Repeatable, and different for each swing.
float Hither(float progress, int swings, float seed) {
    // The factor changes just where progress * swings is whole. Swing is 0 there, so the value
    // doesn't jump.
    return Swing(progress, swings) * std::sin(seed + std::floor(progress * static_cast<float>(swings)) * 12.9898f);
}

}

float EaseValue(Ease ease, float time) {
    switch (ease) {
    case Ease::Linear:
        return time;
    case Ease::Spring:
        return Spring(time);
    case Ease::Punch:
        return Swing(time, 5);
    default:
        break;
    }
    // Three entries belong to each curve. OutCubic gives number 4: 4 / 3 = 1 picks InPower<3>, and
    // 4 % 3 = 1 means Out.
    const int number = int(ease) - int(Ease::InQuad);
    const auto in = IN_CURVES.at(std::size_t(number / 3));
    const bool isOut = number % 3 == 1, isFirstHalf = time < 0.5f;
    // The curve at half size, then the same turned about the middle: InOutQuad at 0.75 is 1 - 0.25
    // / 2 = 0.875.
    if (number % 3 == 2)
        return isFirstHalf ? in(2 * time) / 2 : 1 - in(2 - 2 * time) / 2;
    return isOut ? 1 - in(1 - time) : in(time);
}

void RunningTween::Advance(float seconds) {
    time += seconds;
    const float running = time - tween.delay;
    // Nothing is applied during the delay, so a starting value is read only when it is over.
    if (running < 0)
        return;
    // A duration of 0 counts as one full round, so a tween without a loop ends at its first step.
    const float rounds = tween.duration > 0 ? running / tween.duration : 1;
    const bool isEnding = tween.loop == TweenLoop::None && rounds >= 1;
    float place = isEnding ? 1 : rounds - std::floor(rounds);
    // Every second round runs backwards: 1.25 rounds give place 0.25, and so 0.75.
    if (tween.loop == TweenLoop::PingPong && static_cast<long>(rounds) % 2 == 1)
        place = 1 - place;
    Guard("tween", [&] { tween.apply(EaseValue(tween.ease, place)); });
    // When apply itself has stopped the tween, isOver is set already and the completion is left
    // out.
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
        // A copy of the handle, because a tween started during Advance may move the vector's
        // storage. Such a tween gets this step's time too, as the loop reads the size anew.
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
                    // For a turn about z, the atan2 above gives half the angle in radians, and 360
                    // / PI doubles it into degrees: z = w gives 90. Turns about x and y are lost
                    // here.
                    transform.localRotation = Quaternion::Euler({0, 0, Mix(*from, degrees, progress)});
                },
            .duration = duration};
}

Tween ChangeTo(Object& owner, float& value, float target, float duration) {
    return Change(owner, value, target, duration);
}

Tween PunchScale(Transform& transform, Vector3 strength, float duration, int swings) {
    return Swinging(transform, transform.localScale, duration,
                    [strength, swings](float progress) { return strength * Swing(progress, swings); });
}

Tween Shake(Transform& transform, float strength, float duration, int swings) {
    // The seeds 1 and 2 give x and y different ways; z stays.
    return Swinging(transform, transform.anchoredPosition, duration, [strength, swings](float progress) {
        return Vector3{Hither(progress, swings, 1), Hither(progress, swings, 2), 0} * strength;
    });
}
