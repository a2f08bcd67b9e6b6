#pragma once

#include "engine/animation/Animator.hpp"
#include "engine/math/Matrix.hpp"
#include "graphics/illustration/ChangeAnimationValueClass.hpp"
#include "shell/touch/FlickInput.hpp"
#include "shell/widgets/ImageCast.hpp"

#include <functional>

/// A character's illustration, which fills the screen: the root of its template. It plays how the character enters,
/// rests and rejoices, and lets fingers and the tilt of the device drive the layers of its animation.
class CharDetailsAnimation : public Component,
                             public ITouchStartHandler,
                             public ISwipeHandler,
                             public IHoldHandler,
                             public ITouchEndHandler {
public:
    enum class GetIsSensorNum { Gyro, Acceleration, Non };
    enum class ChangeAnimatorNum { BG, Extra_Back, Char, Extra_Front, None };

    Maybe<FlickInput> flickInput;
    std::vector<ChangeAnimationValueClass::ChangeAnimationStruct> mChangeAnimationStruct;
    Maybe<GameObject> CharObject; // holds the character's pictures
    Maybe<Animator> BaseAnimationAnimator;
    std::vector<std::string> AllAnimationClip; // the character's own for the lowest layer; empty ones keep the shared
    float homeOffsetX = 0, homeOffsetY = 0;
    bool isFllImage = true; // answers the player
    Maybe<ImageCast> imageCast;
    float angleMaxX = 30, angleMaxY = 30;
    Maybe<GameObject> bgTransform;
    FIELDS(flickInput, mChangeAnimationStruct, CharObject, BaseAnimationAnimator, AllAnimationClip, homeOffsetX,
           homeOffsetY, isFllImage, imageCast, angleMaxX, angleMaxY, bgTransform)

    /// All on one object, since swipes and flicks reach only the object that was hit.
    void MadeUp();
    void Awake() override; // a screen that has just made it may ask for the loop at once
    void Update() override;
    void LateUpdate() override;

    /// Fills tall screens with the background.
    void UpdateIphoneXScale();
    /// The home screen has a background of its own.
    void UpdateHome(bool isHome);
    void StartLoopAnimation(bool isLoop);
    void CharacterDetailStopLoopAnimation();
    void StopLoopAnimation();
    void SetLoopFlag(bool isLoop);
    void StartInAnimation();
    void StopInAnimation();
    void Reset();

    /// Layers that the player's input has hurried on go back to their usual speed.
    void SetIsFllImage(bool isInteractive);
    bool IsTapImage() const { return isTapImage; }
    void ImageCastEnabled(bool flag);
    void SetMaterial(std::shared_ptr<const Material> material);
    void ChangeCostumeImage(const std::string& sprite);
    void SetBackGroundImage(Maybe<GameObject> image);
    /// From now on tilt is measured against how the device lies now.
    void InputInitGyroAngle();
    std::function<void(const ExtraTouchEventData&)> swipeCallback;

    void OnTouchStart(const ExtraTouchEventData& data) override;
    void OnSwipe(const ExtraTouchEventData& data) override;
    void OnHold(const ExtraTouchEventData& data) override;
    void OnTouchEnd(const ExtraTouchEventData& data) override;
    void OnLeftFlicked();
    void OnRightFlicked() { OnLeftFlicked(); }

private:
    using Binding = ChangeAnimationValueClass::ChangeAnimationStruct;
    using InputAction = ChangeAnimationValueClass::InputAction;

    enum class FlickType { Wait, StartFlick, StartAccelerator, WaitDeceleration, StartDeceleration };
    enum class HoldType {
        Wait,
        StartHold,
        NowHold,
        EndHold,
        WaitDeceleration,
        StartDeceleration,
        TouchEndChangeAnimation,
        SwipeChangeAnimation,
        EndChangeAnimation
    };
    enum class SwipeChangeAnimationNum { wait, start, end };

    /// Speed that a flick or a hold adds to a layer: it grows to a target, stays and fades.
    struct Extra {
        float now = 0, target = 0, pause = 0;
        void Accelerate(float time, float seconds);
        void Slow(float time, float seconds);
    };

    void ReplaceClips();
    void SetInitialSpeeds();
    GetIsSensorNum Sensor() const;
    Quaternion ReadAttitude() const;

    static int LayerOf(const Binding& binding) { return binding.animatorNum + 1; }
    static bool HasLayer(const Binding& binding);
    void SetSpeed(const Binding& binding, float speed);
    /// Between the speeds of the binding.
    void AddSpeed(const Binding& binding, float extra);
    void Scrub(const Binding& binding, float time);
    float LayerTime(const Binding& binding) const;

    void DriveBySwipe(Binding& binding);
    float SwipeValue(const Binding& binding) const;
    void DriveByTilt(Binding& binding);
    void MoveByTilt(Binding& binding, Quaternion tilt);
    void DriveByFlick(Binding& binding);
    void DriveByHold(Binding& binding);

    bool isTapImage = false, isSwipe = false, isHold = false, isFlick = false;
    Vector2 onPointPosition, onEndPointPosition;
    FlickType flickType = FlickType::Wait;
    HoldType holdType = HoldType::Wait;
    SwipeChangeAnimationNum swipeChangeAnimationFlag = SwipeChangeAnimationNum::wait;
    Extra flick, hold;
    Quaternion UpdateQuaternion, InitQuaternion;
    Maybe<GameObject> backGroundImage;
};

/// On an object inside an illustration: takes the events of its clips.
class CharDetailsAnimationEvent : public Component {
public:
    FIELDS()
    OPERATIONS(PlayBGM, PlaySE, ChangeMotion, SetMaterial)

    void PlayBGM(const std::string& id);
    void PlaySE(const std::string&) {}
    void ChangeMotion(const std::string&) {}
    void SetMaterial(const std::string& name);
};
