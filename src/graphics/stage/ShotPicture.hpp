#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Vector.hpp"

#include <string>

class ActionPicture;
class BeamController;

/// What a shot looks like: an effect that flies from the node that fires it to the chest of its target, or a beam that
/// reaches there. It lies beside the shot, and ends with it, in an explosion.
class ShotPicture : public Component {
public:
    FIELDS()

    void Show(ActionPicture& shooter);
    void LateUpdate() override;
    void OnDestroy() override;

private:
    Vector3 Place() const;

    Ref<ActionPicture> shooter;
    Ref<GameObject> target;       // its chest
    Ref<GameObject> flying;       // absent when the shot has no effect
    Ref<BeamController> beam;     // absent when it is none
    Vector3 launchedAt, before;   // where it was fired, and where it was last
    Vector3 besideTarget;         // from there to where it strikes
    std::string explosion, clash; // templates: of each end, and of one against another shot
    bool hits = false, hasClashed = false;
};
