#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Vector.hpp"

#include <vector>

/// Something that the wind moves.
class IWindEffectListener {
public:
    virtual Vector3 GetWindEffectListenerPosition() const = 0;
    /// The direction isn't normalised, the power never negative.
    virtual void ReceiveWindEffect(Vector3 direction, float power) = 0;

protected:
    ~IWindEffectListener() = default;
};

struct SWindSetting {
    enum class WindType { Linear, Circular }; // the second blows away from a place

    WindType type = WindType::Linear;
    float power = 0;
    Vector3 direction, position;
};

/// The wind around a character. Listeners hear of it when it changes; they live on the same object.
class WindEffector : public Component {
public:
    FIELDS()

    void AddListener(IWindEffectListener& listener);
    void Set(const SWindSetting& setting);
    void Reset() { Set({}); }

private:
    std::vector<IWindEffectListener*> listeners;
};
