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

// Reaches the parts of all forms and groups, shown or hidden, so a later switch of part or form
// finds them already set. When switching off, only the property names in values count; the values
// themselves are ignored.
void CharacterModelManager::SetMaterials(const ShaderValues& values, bool isEnable,
                                         const std::function<bool(const Material&)>& isWanted) {
    for (Form& form : forms)
        for (std::vector<Part>& parts : form.parts)
            for (Part& part : parts)
                for (const Ref<MeshRenderer>& renderer : part.renderers) {
                    if (!renderer)
                        continue;
                    for (const std::shared_ptr<Material>& material : renderer->OwnMaterials()) {
                        if (isWanted && !isWanted(*material))
                            continue;
                        // Looked up by name, and only when switching off, so the name of an own
                        // material must stay one that Materials() knows.
                        const Asset<Material> made =
                            isEnable ? Asset<Material>()
                                     : Application::Current().GetRenderer().Materials().Get(material->name);
                        // A property that this material lacks is skipped, not added. One that it
                        // has must also be in the made material, since at() demands it.
                        for (const auto& [property, value] : values)
                            if (const auto known = material->values.find(property); known != material->values.end())
                                known->second = isEnable ? value : made->values.at(property);
                    }
                }
}

void CharacterModelManager::SetMaterialShaderAmbientColor(Color ambientColor, bool isEnable) {
    SetMaterials({{"_AmbColor", ToValue(ambientColor)}}, isEnable);
}

void CharacterModelManager::SetMaterialShaderAuraMask(Color auraMaskColor, bool isEnable) {
    SetMaterials({{"_AuraMask", ToValue(auraMaskColor)}}, isEnable);
}

// Turned round: enabling the glare gives cloth back its own value, disabling it writes an empty
// one over it.
void CharacterModelManager::SetMaterialShaderGlare_Cloth(bool isEnable) {
    SetMaterials({{"_Glare", {}}}, !isEnable, IsCloth);
}

// Writes the same mask as SetMaterialShaderAuraMask: the later call wins, and switching either off
// restores the made mask for both.
void CharacterModelManager::SetMaterialShaderParams(const Orvel::Material& material, bool isEnable) {
    const bool isCloth = material.materialType == Orvel::Material::Cloth;
    const Vector3 light = material.lightVector;
    ShaderValues values{{"_LightVector", {light.x, light.y, light.z, 0}},
                        {"_AuraMask", ToValue(material.auraMask)},
                        {"_StatusColor", ToValue(material.status)},
                        {"_OutlineColor", ToValue(material.outline)},
                        {"_OutlineWidth", {material.outlineWidth}}};
    // Skin and hair get only the five values above, cloth these five as well.
    if (isCloth)
        values.insert({{"_Coeff", {material.specularCoeff}},
                       {"_Reflection_Coeff", {material.reflectionCoeff}},
                       {"_SpecularColor", ToValue(material.specular)},
                       {"_RimColor", ToValue(material.rim)},
                       {"_GlareColor", ToValue(material.glare)}});
    // The type counts when switching off too: it picks the materials and properties to restore, so
    // cloth and skin have to be switched off separately.
    SetMaterials(values, isEnable, [&](const Material& own) { return IsCloth(own) == isCloth; });
}

void CharacterModelManager::SetDefaultMaterial() {
    // The empty colour is never written, as switching off needs only the name.
    SetMaterialShaderAmbientColor({}, false);
    SetSwayAnimation(true, Body);
}
