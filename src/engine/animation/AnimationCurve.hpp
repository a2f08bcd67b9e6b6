#pragma once

#include "engine/math/Fields.hpp"
#include "engine/math/Matrix.hpp"

#include <vector>

class Json;

struct CurveKey {
    float time = 0, value = 0;
    float inTangent = 0, outTangent = 0; // an infinite one makes a step; files write 1e99
    FIELDS(time, value, inTangent, outTangent)
};

/// A smooth line through its keys. Before the first and behind the last one it holds their value.
class AnimationCurve {
public:
    AnimationCurve() = default;
    explicit AnimationCurve(std::vector<CurveKey> keys) : keys(std::move(keys)) {}
    /// From one value to another with even speed.
    static AnimationCurve Linear(float duration, float from, float to);

    FIELDS(keys)

    /// 0 without keys.
    float Evaluate(float time) const;
    float Duration() const { return keys.empty() ? 0 : keys.back().time; }
    bool IsEmpty() const { return keys.empty(); }

private:
    std::vector<CurveKey> keys; // in the order of their times
};

/// Turns a node from pose to pose, smoothly and the nearer way round. In files it is a list of times with angles in
/// degrees: [[0, [0, 0, 0]], [0.5, [0, 90, 0]]].
class RotationCurve {
public:
    struct Pose {
        float time = 0;
        Quaternion rotation;
    };

    RotationCurve() = default;
    explicit RotationCurve(std::vector<Pose> poses) : poses(std::move(poses)) {}

    Json ToJson() const;
    void FromJson(const Json& json);

    /// With a period it goes on from its last pose to its first one without a stop.
    Quaternion Evaluate(float time, float period = 0) const;

private:
    std::vector<Pose> poses; // in the order of their times
};
