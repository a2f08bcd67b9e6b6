#include "graphics/stage/StageWind.hpp"

#include "engine/drawing/MeshRenderer.hpp"
#include "graphics/effects/EffectTime.hpp"

void StageWind::LateUpdate() {
    elapsedTime += EffectSeconds();
    for (const std::shared_ptr<Material>& material : GetGameObject().Get<MeshRenderer>()->OwnMaterials())
        material->values["_ElapsedTime"] = {elapsedTime};
}
