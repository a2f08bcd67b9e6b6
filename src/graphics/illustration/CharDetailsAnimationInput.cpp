#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/device/Device.hpp"
#include "graphics/illustration/CharDetailsAnimation.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

using MoveAxis = ChangeAnimationValueClass::MoveAxis;
using GyroAngleNum = ChangeAnimationValueClass::GyroAngleNum;

constexpr float RADIANS = std::numbers::pi_v<float> / 180, TAP_RANGE = 20;

Quaternion Conjugate(Quaternion rotation) {
    return {-rotation.x, -rotation.y, -rotation.z, rotation.w};
}

/// In degrees, about x and y.
Vector2 AnglesOf(Quaternion q) {
    return Vector2{std::asin(std::clamp(2 * (q.w * q.x - q.y * q.z), -1.0f, 1.0f)),
                   std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y))} /
           RADIANS;
}

/// A tilt has most effect at a right angle.
float culAngle(float angle, float most) {
    return std::clamp(std::sin(angle * RADIANS) * 90, -most, most);
}

}

void CharDetailsAnimation::Extra::Accelerate(float time, float seconds) {
    now += time > 0 ? target / time * seconds : target;
}

void CharDetailsAnimation::Extra::Slow(float time, float seconds) {
    now -= time > 0 ? target / time * seconds : now;
}

void CharDetailsAnimation::OnTouchStart(const ExtraTouchEventData& data) {
    onPointPosition = onEndPointPosition = data.currentPos;
    isSwipe = isFlick = isTapImage = isHold = false;
    flick.pause = 0;
}

void CharDetailsAnimation::OnSwipe(const ExtraTouchEventData& data) {
    isSwipe = true;
    onEndPointPosition = data.currentPos;
    holdType = HoldType::SwipeChangeAnimation;
    if (swipeCallback)
        swipeCallback(data);
}

void CharDetailsAnimation::OnHold(const ExtraTouchEventData&) {
    isHold = true;
    holdType = HoldType::StartHold;
}

void CharDetailsAnimation::OnTouchEnd(const ExtraTouchEventData& data) {
    isSwipe = isFlick = false;
    if ((onPointPosition - data.currentPos).Length() <= TAP_RANGE && !isHold)
        isTapImage = true, flickType = flick.now > 0 ? FlickType::StartDeceleration : FlickType::Wait;
    holdType = HoldType::TouchEndChangeAnimation;
    if (swipeChangeAnimationFlag == SwipeChangeAnimationNum::wait)
        swipeChangeAnimationFlag = SwipeChangeAnimationNum::start;
}

void CharDetailsAnimation::OnLeftFlicked() {
    isFlick = true;
    flickType = FlickType::StartFlick;
}

CharDetailsAnimation::GetIsSensorNum CharDetailsAnimation::Sensor() const {
    return Application::Current().GetDevice().gyroscope.isThere ? GetIsSensorNum::Gyro : GetIsSensorNum::Non;
}

/// In the axes of the screen: a device that lies flat looks up.
Quaternion CharDetailsAnimation::ReadAttitude() const {
    if (Sensor() != GetIsSensorNum::Gyro)
        return {};
    const Quaternion held = Application::Current().GetDevice().gyroscope.attitude;
    return Quaternion{-held.x, -held.z, -held.y, held.w} * Quaternion{-std::sqrt(0.5f), 0, 0, std::sqrt(0.5f)};
}

void CharDetailsAnimation::InputInitGyroAngle() {
    InitQuaternion = ReadAttitude();
}

void CharDetailsAnimation::Update() {
    if (!isFllImage)
        return;
    UpdateQuaternion = ReadAttitude();
    using InputType = ChangeAnimationValueClass::InputType;
    for (Binding& binding : mChangeAnimationStruct)
        switch (binding.inputType) {
        case InputType::Gyro:
            Sensor() == GetIsSensorNum::Gyro ? DriveByTilt(binding) : DriveBySwipe(binding);
            break;
        case InputType::Swipe:
            DriveBySwipe(binding);
            break;
        case InputType::Flick:
            DriveByFlick(binding);
            break;
        case InputType::Hold:
            DriveByHold(binding);
            break;
        }
}

void CharDetailsAnimation::LateUpdate() {
    if (!isFllImage)
        return;
    for (Binding& binding : mChangeAnimationStruct)
        if (binding.inputAction == InputAction::GyroMove)
            for (ChangeAnimationValueClass::GyroMoveStruct& moved : binding.gyroMoveStruct) {
                if (!moved.image)
                    continue;
                Transform& place = moved.image->GetTransform();
                if (!moved.initFlag)
                    moved.InitPos = place.LocalPosition(), moved.initFlag = true, moved.culMovePos = {};
                place.SetLocalPosition(moved.InitPos + moved.LateUpdatePostion);
            }
}

bool CharDetailsAnimation::HasLayer(const Binding& binding) {
    return binding.animatorNum >= 0 && binding.animatorNum < static_cast<int>(ChangeAnimatorNum::None);
}

void CharDetailsAnimation::SetSpeed(const Binding& binding, float speed) {
    static constexpr std::array PARAMETERS{"BG_Speed", "Extra_Back_Speed", "Chara_Speed", "Extra_Front_Speed"};
    if (HasLayer(binding))
        BaseAnimationAnimator->SetFloat(PARAMETERS[static_cast<std::size_t>(binding.animatorNum)], speed);
}

void CharDetailsAnimation::AddSpeed(const Binding& binding, float extra) {
    SetSpeed(binding, std::min(binding.animationSpeedMin + extra, binding.animationSpeedMax));
}

void CharDetailsAnimation::Scrub(const Binding& binding, float time) {
    SetSpeed(binding, 1);
    if (HasLayer(binding))
        BaseAnimationAnimator->Play("Loop00", LayerOf(binding), time);
}

float CharDetailsAnimation::LayerTime(const Binding& binding) const {
    return HasLayer(binding) ? BaseAnimationAnimator->NormalizedTime(LayerOf(binding)) : 0;
}

/// How far the finger has gone: 1 at half the screen's height. An asymmetric binding rests at one half, and counts only
/// the way along its axis, so that a finger that trembles doesn't throw it from side to side.
float CharDetailsAnimation::SwipeValue(const Binding& binding) const {
    const Vector2 way = onPointPosition - onEndPointPosition;
    const float screen = Application::Current().GetDevice().screen.size.y, height = screen < 1 ? 300 : screen;
    const float dead = height * 0.01f, range = height * 0.5f - dead;
    if (binding.isAsymmetry) {
        const float along = binding.gyroAngleNum == GyroAngleNum::y ? way.y : way.x;
        return std::clamp(along / range, -1.0f, 1.0f) * 0.5f + 0.5f;
    }
    return std::clamp((way.Length() - dead) / range, 0.0f, 1.0f);
}

void CharDetailsAnimation::DriveBySwipe(Binding& binding) {
    const float value = SwipeValue(binding);
    if (binding.HasHoldClip() && HasLayer(binding) && LayerTime(binding) > 1 &&
        swipeChangeAnimationFlag == SwipeChangeAnimationNum::start) {
        swipeChangeAnimationFlag = SwipeChangeAnimationNum::end;
        BaseAnimationAnimator->Play("Loop01", LayerOf(binding));
    }
    switch (binding.inputAction) {
    case InputAction::ChangeAnimationSpeed:
        SetSpeed(binding, binding.HasHoldClip() && isSwipe
                              ? 1
                              : std::lerp(binding.animationSpeedMin, binding.animationSpeedMax, value));
        break;
    case InputAction::InputAnimationTime:
        Scrub(binding, value);
        break;
    case InputAction::GyroMove:
        for (ChangeAnimationValueClass::GyroMoveStruct& moved : binding.gyroMoveStruct) {
            const Vector2 way = onEndPointPosition - onPointPosition;
            const auto limited = [](float part, float most) {
                return std::clamp(part, -std::abs(most), std::abs(most));
            };
            const float x = moved.moveAlgle == MoveAxis::Y ? 0 : limited(way.x, moved.moveLeftRightNum);
            const float y = moved.moveAlgle == MoveAxis::X ? 0 : limited(way.y, moved.moveUpDownNum);
            moved.LateUpdatePostion = {moved.reversalLeftRight ? x : -x, moved.reversalUpDown ? y : -y};
        }
        break;
    }
}

void CharDetailsAnimation::DriveByTilt(Binding& binding) {
    const Quaternion tilt = Conjugate(InitQuaternion) * UpdateQuaternion;
    const float angle = binding.gyroAngleNum == GyroAngleNum::x   ? tilt.x
                        : binding.gyroAngleNum == GyroAngleNum::y ? tilt.y
                                                                  : tilt.z;
    const float full = binding.EndGyroAngle * RADIANS;
    const float part = full > 0 ? std::clamp(angle / full, -1.0f, 1.0f) : 0;
    switch (binding.inputAction) {
    case InputAction::GyroMove:
        MoveByTilt(binding, tilt);
        break;
    case InputAction::InputAnimationTime:
        Scrub(binding, binding.isAsymmetry ? part * 0.5f + 0.5f : std::abs(part));
        break;
    case InputAction::ChangeAnimationSpeed:
        SetSpeed(binding, full > 0 ? std::min(std::abs(tilt.x / full), 1.0f) * binding.animationSpeedMax : 0);
        break;
    }
}

/// The more it is tilted, the faster pictures slide. Held level, they stay where they are.
void CharDetailsAnimation::MoveByTilt(Binding& binding, Quaternion tilt) {
    const Vector2 angles = AnglesOf(tilt);
    const auto rate = [](float angle, float most) { return most > 0 ? culAngle(angle, most) / most : 0; };
    const float aside = rate(angles.y, angleMaxY), upwards = rate(angles.x, angleMaxX), seconds = Clock().DeltaTime();
    for (ChangeAnimationValueClass::GyroMoveStruct& moved : binding.gyroMoveStruct) {
        const auto slide = [&](float& at, float speed, float most) {
            at = std::clamp(at + speed * seconds, -std::abs(most), std::abs(most));
        };
        if (moved.moveAlgle != MoveAxis::Y)
            slide(moved.culMovePos.x, moved.maxSpeedY * aside, moved.moveLeftRightNum);
        if (moved.moveAlgle != MoveAxis::X)
            slide(moved.culMovePos.y, moved.maxSpeedX * upwards, moved.moveUpDownNum);
        moved.LateUpdatePostion = {moved.reversalLeftRight ? moved.culMovePos.x : -moved.culMovePos.x,
                                   moved.reversalUpDown ? moved.culMovePos.y : -moved.culMovePos.y};
    }
}

void CharDetailsAnimation::DriveByFlick(Binding& binding) {
    const float seconds = Clock().DeltaTime();
    if (isFlick) {
        flickType = FlickType::StartAccelerator;
        flick.target += binding.acceleratorRate, flick.pause = 0;
        isFlick = false;
    }
    if (flick.target <= 0) { // never flicked, or at rest since
        AddSpeed(binding, 0);
        return;
    }
    if (flickType == FlickType::StartAccelerator) {
        flick.Accelerate(binding.acceleratorTime, seconds);
        if (flick.now >= flick.target)
            flick.now = flick.target, flickType = FlickType::WaitDeceleration;
    }
    if (flickType == FlickType::WaitDeceleration) {
        flick.pause += seconds;
        if (flick.pause >= binding.waitDecelerationTime)
            flickType = FlickType::StartDeceleration, flick.pause = 0;
    }
    const float time = LayerTime(binding);
    if (flickType == FlickType::StartDeceleration && !binding.flickStopPositionFlag) {
        flick.Slow(binding.decelerationTime, seconds);
        if (flick.now <= 0)
            flick.now = 0, flickType = FlickType::Wait;
    } else if (flickType == FlickType::StartDeceleration && time - std::floor(time) < 0.1f) {
        flick = {}, flickType = FlickType::Wait;
        if (HasLayer(binding))
            BaseAnimationAnimator->Play(binding.stateName, LayerOf(binding));
    }
    AddSpeed(binding, flick.now);
}

void CharDetailsAnimation::DriveByHold(Binding& binding) {
    const float seconds = Clock().DeltaTime();
    const auto isEnding = [&] {
        return holdType == HoldType::TouchEndChangeAnimation || holdType == HoldType::SwipeChangeAnimation;
    };
    if (isHold && holdType == HoldType::StartHold) {
        holdType = HoldType::NowHold;
        hold.target += binding.acceleratorRate, hold.pause = 0;
    }
    if (holdType == HoldType::NowHold || (binding.HasHoldClip() && isEnding()))
        hold.Accelerate(binding.acceleratorTime, seconds);

    if (binding.HasHoldClip()) {
        // The cycle runs to its end, then the clip that holding leads to follows
        const bool isDue = isEnding() || binding.holdToInput.HoldAnimationLoopFlag;
        if (HasLayer(binding) && LayerTime(binding) > 1 && isDue) {
            holdType = HoldType::EndChangeAnimation;
            BaseAnimationAnimator->Play("Loop01", LayerOf(binding));
        }
    } else if (holdType == HoldType::TouchEndChangeAnimation) {
        holdType = HoldType::WaitDeceleration;
        hold.target = binding.acceleratorRate;
    }
    if (holdType == HoldType::WaitDeceleration) {
        hold.pause += seconds;
        if (hold.pause >= binding.waitDecelerationTime)
            holdType = HoldType::StartDeceleration, hold.pause = 0;
    }
    if (holdType == HoldType::StartDeceleration) {
        hold.Slow(binding.decelerationTime, seconds);
        if (hold.now <= 0)
            hold.now = 0, holdType = HoldType::Wait;
    }
    AddSpeed(binding, hold.now);
}
