// What actions do to the materials of a character.

#include "engine/Application.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/drawing/Renderer.hpp"
#include "graphics/character/CharacterModelManager.hpp"

namespace {

bool IsCloth(const Material& material) {
    return material.keywords.contains("CLOTH");
}

ShaderValue ToValue(Color color) {
    return {color.r, color.g, color.b, color.a};
}

}

void CharacterModelManager::SetMaterials(const char* property, const std::optional<ShaderValue>& value,
                                         const std::function<bool(const Material&)>& isWanted) {
    for (Form& form : forms)
        for (std::vector<Part>& parts : form.parts)
            for (Part& part : parts)
                for (const Ref<MeshRenderer>& renderer : part.renderers) {
                    if (!renderer)
                        continue;
                    for (const std::shared_ptr<Material>& material : renderer->OwnMaterials()) {
                        const auto known = material->values.find(property);
                        if (known == material->values.end() || (isWanted && !isWanted(*material)))
                            continue;
                        const Asset<Material> made =
                            Application::Current().GetRenderer().Materials().Get(material->name);
                        known->second = value ? *value : made->values.at(property);
                    }
                }
}

void CharacterModelManager::SetMaterialShaderAmbientColor(Color ambientColor, bool isEnable) {
    SetMaterials("_AmbColor", isEnable ? std::optional(ToValue(ambientColor)) : std::nullopt);
}

void CharacterModelManager::SetMaterialShaderAuraMask(Color auraMaskColor, bool isEnable) {
    SetMaterials("_AuraMask", isEnable ? std::optional(ToValue(auraMaskColor)) : std::nullopt);
}

void CharacterModelManager::SetMaterialShaderGlare_Cloth(bool isEnable) {
    SetMaterials("_Glare", isEnable ? std::nullopt : std::optional(ShaderValue{}), IsCloth);
}

void CharacterModelManager::SetMaterialShaderParams(const MaterialParams& params, bool isEnable) {
    const auto isOfFamily = [&](const Material& material) { return IsCloth(material) == params.isCloth; };
    const auto set = [&](const char* property, const ShaderValue& value) {
        SetMaterials(property, isEnable ? std::optional(value) : std::nullopt, isOfFamily);
    };
    set("_LightVector", {params.lightVector.x, params.lightVector.y, params.lightVector.z, 0});
    set("_Coeff", {params.specularCoeff});
    set("_Reflection_Coeff", {params.reflectionCoeff});
    set("_AuraMask", ToValue(params.auraMaskColor));
}
