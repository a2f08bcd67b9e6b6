#pragma once

#include "engine/animation/AnimatorController.hpp"

#include <string>

class Content;

/// The file whose motions all have whose weapon has none of its own.
constexpr const char* COMMON_MOTIONS = "fighter";

/// A motion as it is written.
struct WrittenMotion {
    struct Step {
        float time = 0;
        std::string pose;
        Vector3 move;
        FIELDS(time, pose, move)
    };

    bool isLooping = false;
    std::vector<Step> steps;
    FIELDS(isLooping, steps)
};

/// The clips that fit every rig, from "motions/<name>.json": poses, which turn nodes by angles in degrees, and motions
/// that lead from pose to pose:
///
///     {"poses": {"rest": {"Chest": [3, -6, 0]}, "breath": {"like": "rest", "Chest": [6, -6, 0]}},
///      "motions": {"idle": {"isLooping": true, "steps": [[0, "rest"], [1.1, "breath"], [2.4, "rest"]]}}}
///
/// A step can also say how far the body has moved. Whatever the pose, it stands on the ground; what it is moved upwards
/// comes on top. Each motion is a state of its own. One that can't be made is logged, and left out.
///
/// The file of a weapon says only what its bearers do differently from the common ones. There a pose can be "like" the
/// common one of its own name. A new "rest" also changes how they breathe, land and wave.
AnimatorController MakeMotions(const Content& content, const std::string& name);

/// Whose motions the bearers of a weapon have.
std::string MotionsOf(const Content& content, const std::string& weapon);
