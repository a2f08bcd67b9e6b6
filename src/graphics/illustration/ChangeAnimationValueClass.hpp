#pragma once

#include "engine/core/GameObject.hpp"
#include "engine/math/Vector.hpp"

#include <cstdint>
#include <string>
#include <vector>

/// How an illustration answers: each binding lets one kind of input drive a layer of its animation, or move pictures.
struct ChangeAnimationValueClass {
    enum class InputType { Gyro, Swipe, Flick, Hold };
    enum class GyroAngleNum { x, y, z };
    enum class InputAction { ChangeAnimationSpeed, InputAnimationTime, GyroMove };
    enum class MoveAxis { XY, X, Y };

    /// A picture that follows the finger or the tilt.
    struct GyroMoveStruct {
        Maybe<GameObject> image;
        float moveUpDownNum = 0, moveLeftRightNum = 0;          // how far at most
        float maxSpeedX = 0, maxSpeedY = 0;                     // at full tilt
        bool reversalUpDown = false, reversalLeftRight = false; // with the input, not against it
        MoveAxis moveAlgle = MoveAxis::XY;
        FIELDS(image, moveUpDownNum, moveLeftRightNum, maxSpeedX, maxSpeedY, reversalUpDown, reversalLeftRight,
               moveAlgle)

        Vector3 InitPos;           // where it rests, known once initFlag is set
        Vector2 LateUpdatePostion; // the offset to apply
        Vector2 culMovePos;        // what tilting has added up
        bool initFlag = false;
    };

    struct HoldToInput {
        std::string holdToInputAnimation; // the clip that holding leads to
        bool HoldAnimationLoopFlag = false;
        FIELDS(holdToInputAnimation, HoldAnimationLoopFlag)
    };

    struct ChangeAnimationStruct {
        InputType inputType = InputType::Gyro;
        GyroAngleNum gyroAngleNum = GyroAngleNum::x;
        InputAction inputAction = InputAction::ChangeAnimationSpeed;
        float EndGyroAngle = 30; // the tilt of full effect
        int animatorNum = 0;     // a group of pictures, by CharDetailsAnimation::ChangeAnimatorNum
        std::string newAnimation;
        float animationSpeedMin = 0, animationSpeedMax = 1;
        bool isAsymmetry = false; // rests at one half
        float acceleratorRate = 0, acceleratorTime = 0, waitDecelerationTime = 0, decelerationTime = 0;
        bool isReset = false;
        std::vector<GyroMoveStruct> gyroMoveStruct;
        HoldToInput holdToInput;
        bool flickStopPositionFlag = false; // after a flick the layer stops where a cycle begins
        std::string stateName;              // played then
        FIELDS(inputType, gyroAngleNum, inputAction, EndGyroAngle, animatorNum, newAnimation, animationSpeedMin,
               animationSpeedMax, isAsymmetry, acceleratorRate, acceleratorTime, waitDecelerationTime, decelerationTime,
               isReset, gyroMoveStruct, holdToInput, flickStopPositionFlag, stateName)

        bool HasHoldClip() const { return !holdToInput.holdToInputAnimation.empty(); }
    };
};
