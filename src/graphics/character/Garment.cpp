#include "graphics/character/Garment.hpp"

#include "engine/core/GameObject.hpp"
#include "graphics/model/Rig.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float DEGREES = 180 / std::numbers::pi_v<float>;

}

Transform* Garment::Node(const std::string& name) const {
    for (Transform* const node : GetGameObject().GetInChildren<Transform>(true))
        if (node->GetGameObject().Name() == name)
            return node;
    return nullptr;
}

void Garment::Awake() {
    constexpr float SKIRT = 17, CLOAK = 10, WHOLE = 1, LEG = 0.06f * MODEL_SCALE, CLOTHED = 0.12f * MODEL_SCALE;
    std::vector<Leg> legs;
    for (const std::string side : {"L", "R"}) {
        legs.push_back({Node(side + "Leg1"), Node(side + "Leg2"), Node(side + "Foot")});
        for (const auto& [name, ahead] : {std::pair("SkirtFront", 1.0f), {"SkirtBack", -1.0f}})
            panels.push_back({.hinge = Node(side + name),
                              .ahead = ahead,
                              .flare = SKIRT,
                              .room = LEG,
                              .ankle = shin,
                              .legs = {legs.back()}});
    }
    panels.push_back(
        {.hinge = Node("Cloak"), .ahead = -1, .flare = CLOAK, .room = CLOTHED, .ankle = WHOLE, .legs = legs});
    std::erase_if(panels, [](const Panel& panel) { return !panel.hinge; });
}

/// By how many degrees the legs push it outwards from where it hangs at rest.
float Garment::Pushed(const Panel& panel) {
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
    return std::min(angle, FARTHEST);
}

void Garment::Hang(float seconds) {
    constexpr float BACK = 9; // a second: it is pushed at once, but falls back slowly
    for (Panel& panel : panels) {
        const float pushed = Pushed(panel);
        panel.angle = std::max(pushed, pushed + (panel.angle - pushed) * std::exp(-BACK * seconds));
        panel.hinge->localRotation = Quaternion::Euler({-panel.angle * panel.ahead, 0, 0});
    }
}
