#include "graphics/character/Breath.hpp"

#include "engine/animation/Animator.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/GameObject.hpp"
#include "figures/Weapon.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string_view>
#include <utility>

namespace {

constexpr float ROUND = 2 * std::numbers::pi_v<float>, DEGREES = 360 / ROUND;

/// Motions in which somebody waits, and how much. In all others he holds a pose for a moment.
struct Wait {
    std::string_view motion;
    float share;
};
constexpr Wait WAITS[] = {{"idle", 1}, {"look back", 1}, {"stance", 0.1f}, {"challenge", 0.2f}, {"cheer", 0.6f}};

float Towards(float value, float aim, float step) {
    return value + std::clamp(aim - value, -step, step);
}

/// The shortest way from one direction to another.
Quaternion Between(Vector3 from, Vector3 to) {
    const Vector3 axis = Cross(from, to);
    return Quaternion{axis.x, axis.y, axis.z, from.Length() * to.Length() + Dot(from, to)}.Normalized();
}

}

void Breath::Turned::TakePose() {
    if (node->localRotation == shown) // no motion has turned it since
        node->localRotation = posed;
    posed = shown = node->localRotation;
}

void Breath::Turned::Turn(Vector3 degrees) {
    node->localRotation = shown = posed * Quaternion::Euler(degrees);
}

void Breath::Awake() {
    const auto node = [this](const std::string& path) {
        Transform& found = GetGameObject().Find("Base/Waist" + path)->GetTransform();
        return Turned{&found, found.localRotation, found.localRotation};
    };
    const std::string chest = "/Stomach/Chest/";
    nodes[Waist] = node("");
    nodes[Stomach] = node("/Stomach");
    nodes[Chest] = node("/Stomach/Chest");
    nodes[Head] = node(chest + "Neck/Head");
    for (const std::size_t side : {0, 1}) {
        const std::string name = side == 0 ? "L" : "R", shoulder = chest + name + "Shoulder",
                          arm = shoulder + "/" + name + "Clavicle/" + name + "Arm1";
        nodes[LShoulder + side] = node(shoulder);
        nodes[LArm1 + side] = node(arm);
        nodes[LArm2 + side] = node(arm + "/" + name + "Arm2");
        nodes[LHand + side] = node(arm + "/" + name + "Arm2/" + name + "handXR/" + name + "handRot");
        const std::string hip = "/" + name + "Leg1", knee = hip + "/" + name + "Leg2";
        legs[side] = {node(hip), node(knee), node(knee + "/" + name + "Foot"), {}, {}};
        legs[side].thigh = legs[side].knee.node->LocalPosition();
        legs[side].shin = legs[side].ankle.node->LocalPosition();
    }
    waistAtRest = nodes[Waist].node->LocalPosition();
}

/// What it is that the pose holds, and for how long already.
void Breath::FollowPose(float seconds) {
    constexpr float CHANGE = 8, STILL = 60, SETTLED = 0.12f; // a second; degrees a second; seconds
    if (!animator)
        animator = GetGameObject().GetInParent<Animator>();
    const std::string motion = animator ? animator->CurrentState() : "";
    const auto* const wait = std::ranges::find(WAITS, motion, &Wait::motion);
    waiting = Towards(waiting, wait == std::end(WAITS) ? 0 : wait->share, CHANGE * seconds);
    const Quaternion arm = nodes[RArm1].posed;
    const float turned = 2 * std::acos(std::min(std::abs(Dot(arm, std::exchange(lastArm, arm))), 1.0f)) * DEGREES;
    if (seconds > 0)
        holding = turned < STILL * seconds && waiting <= 0 ? std::min(holding + seconds / SETTLED, 1.0f) : 0;
}

/// The feet stay where they are: the knees give way.
void Breath::MoveHips(Vector3 move, Vector3 degrees) {
    Transform& waist = *nodes[Waist].node;
    const Quaternion before = nodes[Waist].posed, after = before * Quaternion::Euler(degrees);
    for (Leg& leg : legs) {
        const Vector3 hip = leg.hip.node->LocalPosition(), &thigh = leg.thigh, &shin = leg.shin;
        const Quaternion upper = leg.hip.posed, lower = leg.knee.posed;
        const Vector3 ankle = before.Rotate(hip + upper.Rotate(thigh + lower.Rotate(shin)));
        const Vector3 aim = after.Inverse().Rotate(ankle - move) - hip;
        // The knee turns about x: the distance of the ankle from the hip tells how far.
        const float along = thigh.y * shin.y + thigh.z * shin.z, across = thigh.z * shin.y - thigh.y * shin.z;
        const float wanted = (Dot(aim, aim) - Dot(thigh, thigh) - Dot(shin, shin)) / 2 - thigh.x * shin.x;
        const float bend =
            std::atan2(across, along) + std::acos(std::clamp(wanted / std::hypot(along, across), -1.0f, 1.0f));
        leg.knee.node->localRotation = leg.knee.shown = Quaternion::Euler({bend * DEGREES, 0, 0});
        const Vector3 reached = upper.Rotate(thigh + leg.knee.shown.Rotate(shin));
        leg.hip.node->localRotation = leg.hip.shown = Between(reached, aim) * upper;
        leg.ankle.node->localRotation = leg.ankle.shown =
            (after * leg.hip.shown * leg.knee.shown).Inverse() * (before * upper * lower * leg.ankle.posed);
    }
    waist.localRotation = nodes[Waist].shown = after;
    waist.SetLocalPosition(waistAtRest + move);
}

void Breath::Breathe(float seconds) {
    for (Turned& node : nodes)
        node.TakePose();
    for (Leg& leg : legs)
        for (Turned* const joint : {&leg.hip, &leg.knee, &leg.ankle})
            joint->TakePose();
    const float passed = std::min(seconds, Clock().DeltaTime());
    FollowPose(seconds);
    const Weapon::Manner& manner = Weapon::Named(weapon).manner;
    constexpr float LEAST = 0.5f, HURRY = 0.9f; // in poses that are only held for a moment
    time += passed * pace * (1 + HURRY * (1 - waiting));
    const float share = LEAST + (1 - LEAST) * waiting * zest;
    /// Each part of the body a little after the one before.
    const auto wave = [&](float late, float often = 1) {
        return std::sin(ROUND * (time * manner.rounds * often + phase - late)) * share;
    };

    // The weight rests on one leg for a while, and goes over to the other one.
    constexpr float SHIFTS = 0.17f, FIRM = 2.2f;
    const float side = std::tanh(FIRM * std::sin(ROUND * (time * SHIFTS + phase))) * waiting;
    constexpr float LOW = 0.35f; // of the hips below their place at rest: deeper they don't give way
    const float stands = std::clamp(1 + nodes[Waist].node->Parent()->LocalPosition().y / LOW, 0.0f, 1.0f);
    const float dip = manner.dip * (share + wave(0)) / 2 * stands * (0.4f + 0.6f * waiting);
    MoveHips({side * manner.shift * stands, -dip, 0}, {wave(0.1f), side * 4, side * -3});

    const float armed = manner.arms * (0.4f + 0.6f * waiting); // no weapon leaves what it has met
    nodes[Stomach].Turn({wave(0.2f) * 1.2f, 0, side * 2});
    nodes[Chest].Turn({wave(0.5f) * 3.5f, side * -2, side * 2.5f});
    nodes[Head].Turn({wave(0.1f) * 2.5f, side * -2, side * -3});
    nodes[LShoulder].Turn({0, 0, wave(0.55f) * -5});
    nodes[RShoulder].Turn({0, 0, wave(0.55f) * 5});
    nodes[LArm1].Turn({wave(0.3f) * armed, 0, 0});
    nodes[RArm1].Turn({wave(0.2f) * armed, 0, 0});
    nodes[LArm2].Turn({wave(0.4f) * armed, 0, 0});
    // The hand that holds back a blow trembles, never quite evenly, and as fast in slow motion.
    constexpr float FAST = 8.3f, FASTER = 11.1f, STRONG = 1.5f;
    tremor += seconds > 0 ? Clock().DeltaTime() : 0;
    const float tremble = STRONG * effort * holding, one = std::sin(ROUND * tremor * FAST) * tremble,
                other = std::sin(ROUND * tremor * FASTER) * tremble;
    nodes[RArm2].Turn({wave(0.35f) * armed + one * 0.5f, 0, 0});
    nodes[RHand].Turn(manner.hand * (wave(0.45f, manner.flutter) * waiting) + Vector3{other, one, 0});
    nodes[LHand].Turn(manner.hand * (wave(0.8f) * manner.otherHand * waiting));
}
