#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Matrix.hpp"

/// Holds a node of a body in one pose, whatever the animation says.
class NodePoseSetter : public Component {
public:
    struct Pose {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
    };
    FIELDS()

    void Initialize(const Pose& held);
    void LateUpdate() override { Set(pose); }
    /// The node is again as it was before.
    void Terminate() { Set(initial); }

private:
    void Set(const Pose& value);

    Pose pose, initial;
};
