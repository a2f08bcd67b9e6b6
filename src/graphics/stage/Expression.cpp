#include "graphics/stage/Expression.hpp"

#include "engine/drawing/MeshRenderer.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/stage/PrepareModels.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

Expression& Expression::Of(GameObject& character) {
    auto* const known = character.Get<Expression>();
    return known ? *known : character.Add<Expression>();
}

void Expression::Awake() {
    const auto findNeck = [this] { neck = CharacterRig::FindNode(GetGameObject(), CharacterNode::b_C_Neck1); };
    findNeck();
    GetGameObject().Get<CharacterModelManager>()->onNewBody.Add(Bound(this, findNeck));
    for (MeshRenderer* const renderer : GetGameObject().GetInChildren<MeshRenderer>(true))
        if (renderer->mesh.ends_with("/face"))
            faces.push_back(renderer);
}

void Expression::TakeBack(const std::string& face) {
    if (const auto last = std::ranges::find(asked.rbegin(), asked.rend(), face); last != asked.rend())
        asked.erase(std::prev(last.base()));
}

void Expression::LateUpdate() {
    const std::string& face = asked.empty() ? felt : asked.back();
    if (std::exchange(shown, face) == face)
        return;
    for (const Ref<MeshRenderer>& renderer : faces)
        if (renderer) {
            const std::string plain = renderer->mesh.substr(0, renderer->mesh.find(' '));
            const std::string name = plain + (shown.empty() ? "" : " " + shown);
            PrepareModel(
                name, Bound(renderer.Get(), [renderer, name] { renderer->mesh = name; })); // until then the last stays
        }
}

void Expression::PrepareForBlows() const {
    for (const MeshRenderer* const renderer : GetGameObject().Get<CharacterModelManager>()->ActiveRenderers())
        if (renderer->mesh.ends_with("/face"))
            for (const char* const face : {" alarmed", " hurt", " sad"})
                PrepareModel(renderer->mesh + face, Free([] {}));
}

void Expression::TurnTo(Vector3 viewer) {
    constexpr float DEGREES = 180 / std::numbers::pi_v<float>;
    constexpr float SIDE = 46, BEHIND = 160, FADE = 25; // between the way that he looks and that to the viewer
    constexpr float MOST = 88, FARTHEST = 78;           // of the neck, and seen from the chest
    if (!neck)
        return;
    const auto angleOf = [](Vector3 way) { return std::atan2(way.x, way.z) * DEGREES; };
    const auto between = [](float from, float to) { return std::remainder(to - from, 360.0f); };
    const Quaternion chest = neck->GetTransform().Parent()->Rotation();
    const Transform& head = neck->Children().front()->GetTransform();
    const float looks = angleOf((chest * head.localRotation).Rotate({0, 0, 1}));
    const float ahead = angleOf(chest.Rotate({0, 0, 1}));
    const float seen = between(looks, angleOf(viewer - head.Position()));
    const float side = seen < 0 ? -1.0f : 1.0f, away = std::abs(seen);
    const float free = std::max(FARTHEST - side * between(ahead, looks), 0.0f);
    const float turn =
        side * std::min({std::max(away - SIDE, 0.0f), MOST, free}) * std::clamp((BEHIND - away) / FADE, 0.0f, 1.0f);
    const Quaternion aside = Quaternion::Euler({0, turn, 0});
    neck->GetTransform().localRotation = chest.Inverse() * aside * chest;
}

void Expression::LookAhead() {
    if (neck)
        neck->GetTransform().localRotation = {};
}
