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
};
