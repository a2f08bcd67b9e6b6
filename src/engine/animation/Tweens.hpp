#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/GameObject.hpp"

#include <functional>
#include <memory>
#include <string>
#include <vector>

/// How something moves: from rest ("In"), to rest, or both.
// clang-format off
enum class Ease {
    Punch = -1, // swings about the beginning, and ends there
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InSine, OutSine, InOutSine,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBounce, OutBounce, InOutBounce,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    Spring
};
// clang-format on

/// 0 at 0 and, but for a punch, 1 at 1; some go beyond in between.
float EaseValue(Ease ease, float time);

enum class TweenLoop { None, Restart, PingPong };

/// Something that changes over a time. It ends with its owner.
struct Tween {
    Ref<Object> owner;
    std::function<void(float progress)> apply; // from 0 to 1, eased
    float duration = 0.3f, delay = 0;          // in seconds
    Ease ease = Ease::OutQuad;
    TweenLoop loop = TweenLoop::None;
    bool isUnscaled = false; // goes on while game time stands still
    std::string name = {};
    Callback onComplete = {};
};

class RunningTween {
public:
    explicit RunningTween(Tween tween) : tween(std::move(tween)) {}
    bool KeepWaiting() const { return !isOver; }

private:
    friend class Tweens;

    void Advance(float seconds);

    Tween tween;
    float time = 0;
    bool isOver = false;
};

using TweenHandle = std::shared_ptr<RunningTween>;

class Tweens {
public:
    TweenHandle Start(Tween tween);

    /// Where it stands; the completion is not called.
    void Stop(const TweenHandle& tween) { tween->isOver = true; }
    void StopAll(const Object& owner, const std::string& name = "");

    void Step(float seconds, float unscaledSeconds);

private:
    std::vector<TweenHandle> running;
};

// What is changed most often. All times are in seconds.

Tween MoveTo(Transform& transform, Vector3 anchoredPosition, float duration);
Tween ScaleTo(Transform& transform, Vector3 scale, float duration);
Tween TurnTo(Transform& transform, float degrees, float duration);
/// The value lives in the owner.
Tween ChangeTo(Object& owner, float& value, float target, float duration);

/// Swings about its size less and less, and ends there.
Tween PunchScale(Transform& transform, Vector3 strength, float duration, int swings = 5);
/// The same about its place, hither and thither.
Tween Shake(Transform& transform, float strength, float duration, int swings = 20);
