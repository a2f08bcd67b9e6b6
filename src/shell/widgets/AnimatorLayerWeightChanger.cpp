#include "shell/widgets/AnimatorLayerWeightChanger.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/core/Objects.hpp"

void AnimatorLayerWeightChanger::Start() {
    Animator* const animator = GetGameObject().Get<Animator>();
    if (!animator)
        return Application::Current().GetObjects().Destroy(*this);
    for (int layer = 0; layer < animator->LayerCount(); layer++)
        animator->SetLayerWeight(layer, weight);
}
