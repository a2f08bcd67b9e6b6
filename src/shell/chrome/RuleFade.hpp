#pragma once

#include "shell/chrome/RuleTransition.hpp"

#include <memory>

class Image;
struct Material;

/// Fades the image beside it by the rule picture of the transition beside it, as a wipe does. Animations move the
/// transition's strength.
class RuleFade : public Component {
public:
    FIELDS()
    OPERATIONS(SetFadeStrengh)

    void Awake() override { Initialize(); }
    void Start() override { Initialize(); }
    void LateUpdate() override;
    void OnDestroy() override { Destroy(); }

    void SetFadeStrengh(float value);

    /// Gives the image its material, once there is a rule picture.
    void Initialize();
    void Destroy();

private:
    Ref<RuleTransition> transition;
    Ref<Image> image;
    std::shared_ptr<Material> ruleFadeMaterial;
};
