#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"

#include <deque>

/// The light that a blade leaves behind: a sickle between the ways of its two ends, which thins out towards where it
/// began. The mesh renderer beside it shows it.
class TrailRenderer : public ToolkitComponent {
public:
    Vector3 from, to;   // of the object's own
    float ridge = 0.8f; // where between them it is brightest
    float time = 0.14f; // seconds for which it stays
    Color color;
    FIELDS(from, to, ridge, time, color)

    /// Begins anew, or a streak would lead from its last place.
    void OnEnable() override;
    void LateUpdate() override;

    /// Nothing of it can be seen any more.
    bool IsGone() const { return samples.empty(); }

    bool emitting = true;
    float simulationSpeed = 1;

private:
    struct Sample {
        Vector3 from, to;
        float age = 0;
    };

    std::deque<Sample> samples; // the newest first
    Sample last;                // where it was in the last frame, whether it shone or not
    bool hasLast = false;
};
