#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"

#include <deque>

/// The light that a blade leaves behind: a ribbon between the ways of its two ends. The mesh renderer beside it shows
/// it.
class TrailRenderer : public ToolkitComponent {
public:
    Vector3 from, to;   // of the object's own
    float time = 0.14f; // seconds for which it stays
    Color color;
    FIELDS(from, to, time, color)

    void LateUpdate() override;

    /// What was drawn before is gone.
    void Clear() { samples.clear(); }

    bool emitting = true;
    float simulationSpeed = 1;

private:
    struct Sample {
        Vector3 from, to;
        float age = 0;
    };

    std::deque<Sample> samples; // the newest first
};
