#pragma once

#include "engine/math/Matrix.hpp"

#include <cmath>
#include <utility>

/// What an animator makes of one value in a frame: the clips of a layer give their shares, and each layer lies over the
/// one below.
template <class Value>
class Moved {
public:
    explicit Moved(const Value& initial) : initial(initial) {}

    void Sample(const Value& sampled, float weight) {
        Add(sum, sampled, weight);
        share += weight;
        isSampled = true;
    }

    /// Where the clips give only a part, the value's first state stands for the rest.
    void EndLayer(float weight) {
        if (!std::exchange(isSampled, false))
            return;
        Add(sum, initial, 1 - share);
        value = Mix(isMoved ? value : initial, sum, weight);
        isMoved = true;
        sum = ZERO;
        share = 0;
    }

    /// Only once a frame; nothing when no clip has moved it.
    const Value* Take() { return std::exchange(isMoved, false) ? &value : nullptr; }

private:
    static constexpr Value ZERO = [] {
        if constexpr (std::is_same_v<Value, Quaternion>)
            return Quaternion{0, 0, 0, 0};
        else
            return Value();
    }();

    static void Add(float& sum, float value, float weight) { sum += value * weight; }
    static void Add(Quaternion& sum, Quaternion value, float weight) {
        const float signedWeight = Dot(sum, value) < 0 ? -weight : weight; // the nearer way round
        sum = {sum.x + value.x * signedWeight, sum.y + value.y * signedWeight, sum.z + value.z * signedWeight,
               sum.w + value.w * signedWeight};
    }
    static float Mix(float below, float above, float weight) { return below + (above - below) * weight; }
    static Quaternion Mix(Quaternion below, Quaternion above, float weight) {
        return weight >= 1 ? above.Normalized() : ::Mix(below, above.Normalized(), weight);
    }

    Value initial, value = ZERO;
    Value sum = ZERO; // of the layer that is mixed
    float share = 0;  // how much of it the clips have given
    bool isSampled = false, isMoved = false;
};
