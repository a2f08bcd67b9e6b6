#pragma once

#include "engine/animation/AnimationCurve.hpp"
#include "engine/core/Component.hpp"
#include "engine/math/Matrix.hpp"

// What moves parts of effects, and other things that hang on characters and stages. All follow the battle's clock.

/// Turns its object about its own axes.
class Rotate : public Component {
public:
    Vector3 rotate; // degrees a second
    FIELDS(rotate)

    void LateUpdate() override;
};

/// Its object doesn't turn with what it hangs on.
class IgnoreParentRotate : public Component {
public:
    bool ignoreRootRotation = true; // else it turns with the outermost object alone
    FIELDS(ignoreRootRotation)

    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

private:
    Quaternion baseRotation;
};

/// Its object is turned as the character is, whatever the node on which it hangs does.
class ApplyCharaRootRotation : public Component {
public:
    FIELDS()

    void LateUpdate() override;
};

/// Scales its object by curves over the seconds since it appeared. An axis without a curve has no size.
class ObjectExpander : public Component {
public:
    AnimationCurve xScaleCurve, yScaleCurve, zScaleCurve;
    FIELDS(xScaleCurve, yScaleCurve, zScaleCurve)

    void OnEnable() override;
    void LateUpdate() override;

private:
    void Expand();

    float elapsedTime = 0;
};

/// An aura below a part of a character: while the character doesn't act, it leans back by half of what that part is
/// tilted.
class Aura : public Component {
public:
    float subAngleMax = 22.5f;
    FIELDS(subAngleMax)

    void LateUpdate() override;
};
