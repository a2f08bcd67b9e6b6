#include "graphics/character/Garment.hpp"

#include "engine/core/GameObject.hpp"
#include "figures/model/Rig.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float DEGREES = 180 / std::numbers::pi_v<float>;

}

void Garment::Awake() {
    constexpr float HEM = 0.095f * MODEL_SCALE, HEM_ASIDE = 0.15f * MODEL_SCALE; // at rest, from the hinge
    constexpr float CLOAK = 10, LEG = 0.066f * MODEL_SCALE, ENDLESS = 9;
    const auto node = [this](const std::string& path) -> Transform* {
        GameObject* const found = GetGameObject().Find(path);
        return found ? &found->GetTransform() : nullptr;
    };
    const std::string waist = "Base/Waist/";
    for (std::size_t i = 0; i < joints.size(); i++) {
        const std::string side = i == 0 ? "L" : "R", hip = waist + side + "Leg1", knee = hip + "/" + side + "Leg2";
        joints[i] = {node(hip), node(knee), node(knee + "/" + side + "Foot")};
        for (const auto& [name, ahead] : {std::pair("SkirtFront", 1.0f), {"SkirtBack", -1.0f}})
            panels.push_back({.hinge = node(waist + side + name),
                              .ahead = ahead,
                              .aside = i == 0 ? -1.0f : 1.0f,
                              .flare = std::atan2(HEM, length) * DEGREES,
                              .flareAside = std::atan2(HEM_ASIDE, length) * DEGREES,
                              .room = LEG,
                              .length = length});
    }
    panels.push_back({.hinge = node(waist + "Stomach/Chest/Cloak"),
                      .ahead = -1,
                      .flare = CLOAK,
                      .room = 1.5f * LEG,
                      .length = ENDLESS});
    std::erase_if(panels, [](const Panel& panel) { return !panel.hinge; });
}

Garment::Leg Garment::Place(std::size_t side) const {
    const Vector3 hip = joints[side].hip->Position(), knee = joints[side].knee->Position(),
                  ankle = joints[side].ankle->Position();
    return {Mix(hip, knee, 0.4f),    Mix(hip, knee, 0.7f),   knee, Mix(knee, ankle, 0.25f), Mix(knee, ankle, 0.5f),
            Mix(knee, ankle, 0.75f), Mix(knee, ankle, 1.25f)};
}

/// By how many degrees the legs push it outwards from where it hangs at rest.
void Garment::Push(const Panel& panel, const std::array<Leg, 2>& legs, float& angle, float& angleAside) const {
    constexpr float FARTHEST = 120, FARTHEST_ASIDE = 30, LOOSE = 20, FREE = 1.5f, WIDE = 0.2f * MODEL_SCALE;
    const Matrix toParent = panel.hinge->Parent()->LocalToWorld().Inverse();
    const Vector3 hinge = panel.hinge->LocalPosition(), down = toParent.Direction({0, -1, 0});
    constexpr float NEAR_HEM = 1.1f, MIDDLE = 0.07f * MODEL_SCALE;
    const auto angleOf = [](float out, float up) { return std::atan2(out, -up) * DEGREES; };
    /// The leg's surface, whichever way the leg points.
    const auto surface = [&](float out, float up) {
        return angleOf(out, up) + std::asin(std::min(panel.room / std::hypot(out, up), 0.7f)) * DEGREES;
    };
    const auto round = [](float beside) { return std::sqrt(std::max(1 - beside * beside / (WIDE * WIDE), 0.0f)); };
    // It hangs down by its weight, but not through the body. Who lies has it lie flat along the legs.
    const float hanging = down.y < 0 ? std::clamp(angleOf(down.z * panel.ahead, down.y), 0.0f, LOOSE) : 0;
    const float lying = std::clamp(1 + 2 * down.y, 0.0f, 1.0f);
    angle = std::lerp(hanging, -panel.flare, lying);
    angleAside = -panel.flareAside * lying;
    for (const Leg& leg : legs)
        for (const Vector3 place : leg) {
            const Vector3 at = toParent.Point(place), from = at - hinge;
            if (from.Length() > panel.length * NEAR_HEM)
                break; // below it
            if (at.x * panel.aside < -MIDDLE)
                continue; // the other half gives way
            angle = std::max(angle, surface(from.z * panel.ahead, from.y) - panel.flare * round(at.x));
            const float up = std::lerp(from.y, -std::hypot(from.y, from.z), lying);
            if (panel.aside != 0)
                angleAside =
                    std::max(angleAside, surface(from.x * panel.aside, up) + FREE - panel.flareAside * round(at.z));
        }
    if (panel.aside == 0) // over the skirt
        for (const Panel& skirt : panels)
            if (skirt.aside != 0 && skirt.ahead == panel.ahead) {
                const Vector3 hem = toParent.Point(HemOf(skirt)) - hinge;
                angle = std::max(angle, angleOf(hem.z * panel.ahead, hem.y) - panel.flare);
            }
    angle = std::min(angle, FARTHEST);
    angleAside = std::min(angleAside, FARTHEST_ASIDE);
}

Vector3 Garment::HemOf(const Panel& panel) const {
    constexpr float THICKNESS = 0.04f;
    const float out = length * std::tan(panel.flare / DEGREES) + THICKNESS;
    return panel.hinge->LocalToWorld().Point({0, -length, out * panel.ahead});
}

void Garment::Hang(float seconds) {
    constexpr float BACK = 9; // a second: it is pushed at once, but falls back slowly
    if (!joints[0].hip || !joints[1].hip)
        return;
    const std::array legs{Place(0), Place(1)};
    const auto follow = [&](float& angle, float pushed) {
        angle = std::max(pushed, pushed + (angle - pushed) * std::exp(-BACK * seconds));
    };
    for (Panel& panel : panels) {
        float angle = 0, angleAside = 0;
        Push(panel, legs, angle, angleAside);
        follow(panel.angle, angle);
        follow(panel.angleAside, angleAside);
        panel.hinge->localRotation = Quaternion::Euler({-panel.angle * panel.ahead, 0, panel.angleAside * panel.aside});
    }
}
