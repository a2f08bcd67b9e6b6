#pragma once

#include "engine/core/Component.hpp"
#include "engine/loading/Template.hpp"
#include "engine/math/Vector.hpp"

#include <vector>

/// A crowd of the same little things, which hop along a way one after the other. At its end they stand and wait.
class Procession : public Component {
public:
    Template<GameObject> thing, last; // the last one may be another
    int count = 10;
    std::vector<Vector3> way; // seen from this object
    float speed = 1.2f, distance = 0.5f, width = 0.3f;
    float hop = 0.12f;      // how high
    float start = 0;        // how far the first one is already
    bool mayGather = false; // at the end they stand around it, not upon each other
    FIELDS(thing, last, count, way, speed, distance, width, hop, start, mayGather)

    void OnEnable() override { time = 0; }
    void Start() override;
    void LateUpdate() override;

private:
    struct Place {
        Vector3 at, ahead;
    };
    Place At(float walked) const;

    std::vector<Ref<GameObject>> things;
    float length = 0, time = 0;
};
