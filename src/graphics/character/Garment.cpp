#include "graphics/character/Garment.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/core/GameObject.hpp"
#include "figures/model/Rig.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <span>
#include <utility>

namespace {

constexpr float DEGREES = 180 / std::numbers::pi_v<float>;
constexpr float MOST = 120, LEVEL = 90, LOOSE = 20;

/// From straight down.
float AngleOf(float out, float up) {
    return std::atan2(out, -up) * DEGREES;
}

}

/// Neither within the body, at the hinge, nor below the hem.
bool Garment::Panel::IsBeside(Vector3 from) const {
    constexpr float WITHIN = 0.12f * MODEL_SCALE, NEAR_HEM = 1.25f;
    return from.Length() > WITHIN && from.Length() < length * NEAR_HEM;
}

/// By its weight, but not through the body.
float Garment::Hinge::Falls() const {
    return isUpright ? std::clamp(plumb, 0.0f, LOOSE) : 0;
}

void Garment::Awake() {
    const float narrower = 1 - flare;
    const float hem = (0.095f - 0.176f * narrower) * MODEL_SCALE; // at rest, from the hinge
    const float hemAside = (0.15f - 0.2f * narrower) * MODEL_SCALE;
    constexpr float CLOAK = 10, LEG = 0.066f * MODEL_SCALE;
    const auto node = [this](const std::string& path) -> Transform* {
        GameObject* const found = GetGameObject().Find(path);
        return found ? &found->GetTransform() : nullptr;
    };
    const std::string waist = "Base/Waist/", cloak = waist + "Stomach/Chest/Cloak";
    for (std::size_t i = 0; i < joints.size(); i++) {
        const std::string side = i == 0 ? "L" : "R", hip = waist + side + "Leg1", knee = hip + "/" + side + "Leg2";
        joints[i] = {node(hip), node(knee), node(knee + "/" + side + "Foot")};
        sides[i] = {.hinge = node(waist + side + "SkirtSide"), .front = panels.size()};
        for (const auto& [name, ahead] : {std::pair("SkirtFront", 1.0f), {"SkirtBack", -1.0f}})
            panels.push_back({.hinge = node(waist + side + name),
                              .ahead = ahead,
                              .aside = i == 0 ? -1.0f : 1.0f,
                              .flare = std::atan2(hem, length) * DEGREES,
                              .flareAside = std::atan2(hemAside, length) * DEGREES,
                              .room = LEG,
                              .length = length});
    }
    for (const std::string front : {"LSkirtFront", "RSkirtFront"})
        if (Transform* const end = node(waist + front + "/" + front + "End")) {
            constexpr float FLARE = 6;
            isRobe = true;
            Panel& upper = panels[sides[front.starts_with('L') ? 0 : 1].front];
            upper.length = end->LocalPosition().Length();
            panels.push_back({.hinge = end,
                              .isLower = true,
                              .aside = upper.aside,
                              .flare = FLARE,
                              .room = LEG,
                              .length = length - upper.length});
        }
    if (Transform* const end = node(cloak + "/CloakEnd")) {
        shoulders = end->Parent()->Parent();
        for (Transform* const half : {end->Parent(), end})
            panels.push_back({.hinge = half,
                              .ahead = -1,
                              .isLower = half == end,
                              .flare = CLOAK,
                              .room = 1.5f * LEG,
                              .length = end->LocalPosition().Length()});
    }
}

Garment::Leg Garment::Place(std::size_t side) const {
    const Vector3 hip = joints[side].hip->Position(), knee = joints[side].knee->Position(),
                  ankle = joints[side].ankle->Position();
    return {Mix(hip, knee, 0.4f),    Mix(hip, knee, 0.7f),   knee, Mix(knee, ankle, 0.25f), Mix(knee, ankle, 0.5f),
            Mix(knee, ankle, 0.75f), Mix(knee, ankle, 1.25f)};
}

/// By how many degrees cloth of this length turns outwards, seen from its hinge's parent, to lie on the ground.
float Garment::AngleOnGround(const Transform& hinge, Vector3 outwards, float reach) const {
    constexpr float FIRM = 25; // with less it only begins to touch the ground, and doesn't jump there
    const Vector3 up = hinge.Parent()->LocalToWorld().Inverse().Direction({0, 1, 0});
    const float height = (hinge.Position().y - GetTransform().Parent()->Position().y) * up.Length();
    const float raised = std::acos(std::clamp(height / reach, 0.0f, 1.0f)) * DEGREES;
    return raised - std::atan2(Dot(up, outwards), up.y) * DEGREES * std::min(raised / FIRM, 1.0f);
}

Garment::Hinge Garment::HingeOf(const Panel& panel) const {
    const Matrix toParent = panel.hinge->Parent()->LocalToWorld().Inverse();
    const Vector3 down = toParent.Direction({0, -1, 0});
    return {toParent, panel.hinge->LocalPosition(), AngleOf(down.z * panel.ahead, down.y), down.y < 0};
}

/// It never falls open: it clings to the thighs where both are raised on its other side. Nor is it raised above level:
/// raised knees come out of it.
Garment::Turn Garment::HangSkirt(const Panel& panel, const Hinge& hinge, const std::array<Leg, 2>& legs) const {
    constexpr float CLINGING = 24, APART = 25, DRAPED = 70;
    const float ground = AngleOnGround(*panel.hinge, {0, 0, panel.ahead}, panel.length) - panel.flare;
    float away = MOST;
    for (const Leg& leg : legs) {
        const Vector3 thigh = hinge.toParent.Direction(leg[2] - leg[0]);
        away = std::min(away, -AngleOf(thigh.z * panel.ahead, thigh.y));
    }
    const float hanging = std::min(std::clamp(hinge.plumb, -CLINGING, 0.0f), -std::clamp(away - APART, 0.0f, CLINGING));
    return {std::max(hanging, ground), std::max(std::clamp(hinge.plumb + DRAPED, 0.0f, LEVEL) - panel.flare, ground)};
}

Garment::Turn Garment::HangRobe(const Panel& panel, const Hinge& hinge) const {
    const bool isLoose = panel.isLower || panel.ahead < 0; // no thigh holds it
    const float reach = isLoose ? Gather(*panel.hinge, panel.length) : panel.length;
    const float ground = AngleOnGround(*panel.hinge, {0, 0, panel.ahead}, reach) - panel.flare;
    const float hanging = panel.isLower ? std::clamp(hinge.plumb, -MOST, LOOSE) : hinge.Falls();
    return {std::max(hanging, ground), MOST};
}

/// It lies on a bent back, and its lower half hangs from there.
Garment::Turn Garment::HangCloak(const Panel& panel, const Hinge& hinge) const {
    constexpr float BENT = 60, RAISED = 60;
    const float ground = AngleOnGround(*panel.hinge, {0, 0, panel.ahead}, panel.length) - panel.flare;
    const float hanging = panel.isLower ? std::clamp(hinge.plumb, -BENT, LOOSE) : hinge.Falls();
    return {std::max(hanging, ground),
            std::clamp(ground + panel.flare, hinge.plumb + RAISED, hinge.plumb + LEVEL) - panel.flare};
}

void Garment::PushByLegs(const Panel& panel, const Hinge& hinge, const std::array<Leg, 2>& legs, float& angle,
                         float& angleAside) const {
    constexpr float FREE = 4, WIDE = 0.2f * MODEL_SCALE, MIDDLE = 0.07f * MODEL_SCALE;
    /// The leg's surface, whichever way the leg points.
    const auto surface = [&](float out, float up) {
        return AngleOf(out, up) + std::asin(std::min(panel.room / std::hypot(out, up), 0.7f)) * DEGREES;
    };
    const auto round = [](float beside) { return std::sqrt(std::max(1 - beside * beside / (WIDE * WIDE), 0.0f)); };
    // A skirt covers the thighs from behind: a heel that is thrown up in a run comes out below the hem.
    constexpr std::size_t DOWN_TO_KNEE = 3;
    const bool isBehind = !panel.isCloak() && !isRobe && panel.ahead < 0;
    for (const Leg& leg : legs)
        for (const Vector3 place : std::span(leg).first(isBehind ? DOWN_TO_KNEE : leg.size())) {
            const Vector3 at = hinge.toParent.Point(place), from = at - hinge.place;
            if (!panel.IsBeside(from) || at.x * panel.aside < -MIDDLE) // where the other half gives way
                continue;
            angle = std::max(angle, surface(from.z * panel.ahead, from.y) - panel.flare * round(at.x));
            if (!panel.isCloak() && !panel.isLower)
                angleAside = std::max(angleAside, surface(from.x * panel.aside, -std::hypot(from.y, from.z)) + FREE -
                                                      panel.flareAside * round(at.z));
        }
}

void Garment::PushBySkirt(const Panel& cloak, const Hinge& hinge, float& angle) const {
    const float above = cloak.isLower ? 0 : 6; // also where its halves meet, which neither looks after
    for (const Panel& skirt : panels) {
        if (skirt.isCloak() || skirt.ahead != cloak.ahead)
            continue;
        for (const float part : {0.25f, 0.5f, 0.75f, 1.0f})
            if (const Vector3 from = hinge.toParent.Point(PlaceOn(skirt, part)) - hinge.place;
                from.y < 0 && cloak.IsBeside(from))
                angle = std::max(angle, AngleOf(from.z * cloak.ahead, from.y) - cloak.flare + above);
    }
}

/// By how many degrees it is pushed outwards from where it hangs at rest.
void Garment::Push(Panel& panel, const std::array<Leg, 2>& legs, float& angle, float& angleAside) const {
    constexpr float FARTHEST_ASIDE = 34;
    const Hinge hinge = HingeOf(panel);
    if (panel.isCloak()) // a back that bends leaves it behind
        panel.angle += std::min(hinge.plumb - std::exchange(panel.plumb, hinge.plumb), 0.0f);
    const Turn turn = panel.isCloak() ? HangCloak(panel, hinge)
                      : isRobe        ? HangRobe(panel, hinge)
                                      : HangSkirt(panel, hinge, legs);
    angle = turn.atRest;
    PushByLegs(panel, hinge, legs, angle, angleAside);
    if (panel.isCloak())
        PushBySkirt(panel, hinge, angle);
    angle = std::min(angle, turn.farthest);
    angleAside = std::min(angleAside, FARTHEST_ASIDE);
}

/// By how many degrees the end of a cloak is turned against the shoulders: it stays behind the whole figure when these
/// turn away, or it would stand out beside it like a board.
float Garment::Trail() const {
    constexpr float FARTHEST = 50;
    const Transform& base = *joints[0].hip->Parent()->Parent();
    const Vector3 across = base.LocalToWorld().Inverse().Direction(shoulders->LocalToWorld().Direction({1, 0, 0}));
    return std::clamp(std::atan2(across.z, across.x) * DEGREES, -FARTHEST, FARTHEST);
}

/// A robe that reaches the ground gathers there, or it would lie around as wide as it is long.
float Garment::Gather(Transform& hinge, float whole) const {
    constexpr float SLOPE = 1.3f, LEAST = 0.4f;
    const float height = hinge.Position().y - GetTransform().Parent()->Position().y;
    hinge.localScale.y = isRobe ? std::clamp(SLOPE * height / whole, LEAST, 1.0f) : 1;
    return whole * hinge.localScale.y;
}

/// In the middle of a panel, so far down.
Vector3 Garment::PlaceOn(const Panel& panel, float part) const {
    constexpr float THICKNESS = 0.04f;
    const float out = panel.length * part * std::tan(panel.flare / DEGREES) + THICKNESS;
    return panel.hinge->LocalToWorld().Point({0, -panel.length * part, out * panel.ahead});
}

/// By how many degrees the way of the body throws its clothes back. They swing on for a while when it stops.
float Garment::Swing(float seconds) {
    constexpr float THROWN = 5, FARTHEST = 34, STIFFNESS = 70, DAMPING = 4.5f;
    const Vector3 place = joints[0].hip->Parent()->Position(), moved = place - std::exchange(lastPlace, place);
    if (seconds <= 0 || !std::exchange(hasLastPlace, true))
        return swing.at;
    const float ahead = Dot(moved, GetTransform().Rotation().Rotate({0, 0, 1})) / seconds;
    swing.Follow(std::clamp(ahead * THROWN, -FARTHEST, FARTHEST), STIFFNESS, DAMPING, seconds);
    return swing.at;
}

/// By how many degrees a panel stands off from where it lies: thrown back, or raised by a light breeze, but never
/// through what it covers, from which it rebounds.
float Garment::Billow(const Panel& panel, float swing) const {
    constexpr float REBOUND = 0.4f, SKIRT = 0.12f, LYING = 45;
    const float thrown = swing * -panel.ahead, late = panel.isLower ? 1.1f : 0;
    const float off = thrown > 0 ? thrown : -thrown * REBOUND;
    const float raised = 1 + std::sin(time * 2.3f - late + panel.aside);
    const float free = std::clamp(1 - panel.angle / LYING, 0.0f, 1.0f);
    return free * (panel.isCloak() ? off * 0.5f + raised * (panel.isLower ? 4.5f : 0.8f) : off * SKIRT + raised * 1.2f);
}

void Garment::Hang(float seconds) {
    constexpr float BACK = 9; // a second: it is pushed at once, but falls back slowly
    constexpr float UPPER = 0.35f, LIFT = 0.15f;
    if (!joints[0].hip || !joints[1].hip)
        return;
    const std::array legs{Place(0), Place(1)};
    const float passed = std::min(seconds, Clock().DeltaTime()); // in a battle that goes fast nothing flutters faster
    const float trail = shoulders ? Trail() : 0, thrown = Swing(passed);
    time += passed;
    const auto follow = [&](float& angle, float pushed) {
        angle = std::max(pushed, pushed + (angle - pushed) * std::exp(-BACK * seconds));
    };
    for (Panel& panel : panels) {
        float angle = 0, angleAside = 0;
        Push(panel, legs, angle, angleAside);
        follow(panel.angle, angle);
        follow(panel.angleAside, angleAside);
        // A shoulder would come through a cloak that turns there as far as at its end, or that lies on the back then.
        const float turned = !panel.isCloak() ? 0 : panel.isLower ? trail * (1 - UPPER) : trail * UPPER;
        const float lifted = panel.isCloak() && !panel.isLower ? std::abs(trail) * LIFT : 0;
        panel.hinge->localRotation = Quaternion::Euler(
            {-(panel.angle + lifted + Billow(panel, thrown)) * panel.ahead, turned, panel.angleAside * panel.aside});
    }
    for (Side& side : sides) { // between front and back
        const Panel &front = panels[side.front], &back = panels[side.front + 1];
        follow(side.angle,
               std::max({front.angleAside, back.angleAside,
                         AngleOnGround(*side.hinge, {front.aside, 0, 0}, Gather(*side.hinge, length)) - front.flare}));
        side.hinge->localRotation = Quaternion::Euler({(back.angle - front.angle) / 2, 0, side.angle * front.aside});
    }
}
