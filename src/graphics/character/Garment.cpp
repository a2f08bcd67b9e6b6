#include "graphics/character/Garment.hpp"

#include "engine/core/GameObject.hpp"
#include "graphics/model/Rig.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float DEGREES = 180 / std::numbers::pi_v<float>;

}

void Garment::Awake() {
    constexpr float SKIRT = 17, CLOAK = 10, WHOLE = 1, LEG = 0.06f * MODEL_SCALE;
    const auto node = [this](const std::string& path) -> Transform* {
        GameObject* const found = GetGameObject().Find(path);
        return found ? &found->GetTransform() : nullptr;
    };
    const std::string waist = "Base/Waist/";
    std::vector<Leg> legs;
    for (const std::string side : {"L", "R"}) {
        const std::string knee = waist + side + "Leg1/" + side + "Leg2";
        legs.push_back({node(knee), node(knee + "/" + side + "Foot")});
        for (const auto& [name, ahead] : {std::pair("SkirtFront", 1.0f), {"SkirtBack", -1.0f}})
            panels.push_back({.hinge = node(waist + side + name),
                              .ahead = ahead,
                              .flare = SKIRT,
                              .room = LEG,
                              .ankle = shin,
                              .legs = {legs.back()}});
    }
    panels.push_back({.hinge = node(waist + "Stomach/Chest/Cloak"),
                      .ahead = -1,
                      .flare = CLOAK,
                      .room = 1.5f * LEG,
                      .ankle = WHOLE,
                      .legs = legs});
    std::erase_if(panels, [](const Panel& panel) { return !panel.hinge; });
}

/// By how many degrees the legs push it outwards from where it hangs at rest.
float Garment::Pushed(const Panel& panel) const {
    constexpr float FARTHEST = 95, LOOSE = 20;
    const Matrix toParent = panel.hinge->Parent()->LocalToWorld().Inverse();
    const Vector3 hinge = panel.hinge->LocalPosition(), down = toParent.Direction({0, -1, 0});
    const auto angleOf = [&](Vector3 way) { return std::atan2(way.z * panel.ahead, -way.y) * DEGREES; };
    // It hangs down by its weight, but not through the body.
    float angle = down.y < 0 ? std::clamp(angleOf(down), 0.0f, LOOSE) : 0;
    for (const Leg& leg : panel.legs)
        for (const Vector3 place :
             {leg.knee->Position(), Mix(leg.knee->Position(), leg.ankle->Position(), panel.ankle)})
            angle = std::max(angle, angleOf(toParent.Point(place) + Vector3{0, 0, panel.room * panel.ahead} - hinge) -
                                        panel.flare);
    if (panel.legs.size() > 1) // over the skirt
        for (const Panel& skirt : panels)
            if (skirt.legs.size() == 1 && skirt.ahead == panel.ahead)
                angle = std::max(angle, angleOf(toParent.Point(HemOf(skirt)) - hinge) - panel.flare);
    return std::min(angle, FARTHEST);
}

Vector3 Garment::HemOf(const Panel& panel) const {
    constexpr float THICKNESS = 0.04f;
    const float out = length * std::tan(panel.flare / DEGREES) + THICKNESS;
    return panel.hinge->LocalToWorld().Point({0, -length, out * panel.ahead});
}

void Garment::Hang(float seconds) {
    constexpr float BACK = 9; // a second: it is pushed at once, but falls back slowly
    for (Panel& panel : panels) {
        const float pushed = Pushed(panel);
        panel.angle = std::max(pushed, pushed + (panel.angle - pushed) * std::exp(-BACK * seconds));
        panel.hinge->localRotation = Quaternion::Euler({-panel.angle * panel.ahead, 0, 0});
    }
}
