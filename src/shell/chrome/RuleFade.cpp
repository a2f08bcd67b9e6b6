#include "shell/chrome/RuleFade.hpp"

#include "engine/Application.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/ui/Image.hpp"

void RuleFade::Initialize() {
    transition = GetGameObject().Get<RuleTransition>();
    image = GetGameObject().Get<Image>();
    if (!transition || !image || transition->ruleTexture.empty())
        return;
    Renderer& renderer = Application::Current().GetRenderer();
    const auto rule = Asset<Texture>::Load(transition->ruleTexture).Get();
    ruleFadeMaterial = std::make_shared<Material>(Material{.name = "CreatedMaterial",
                                                           .shader = renderer.GetShader("RuleFade"),
                                                           .keywords = {},
                                                           .values = {},
                                                           .textures = {{"_RuleTex", image->SlotAcross(rule)}}});
    image->material = ruleFadeMaterial;
    LateUpdate();
}

void RuleFade::LateUpdate() {
    if (ruleFadeMaterial && transition)
        ruleFadeMaterial->values["_Strength"] = {transition->strength};
}

void RuleFade::SetFadeStrengh(float value) {
    if (transition)
        transition->strength = value;
}

void RuleFade::Destroy() {
    ruleFadeMaterial = nullptr;
    if (image)
        image->material = nullptr;
}
