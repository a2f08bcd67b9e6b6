#include "graphics/stage/BlowPicture.hpp"

#include "battle/action/ActionNames.hpp"
#include "battle/team/CharacterBase.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "figures/Weapon.hpp"
#include "figures/model/Rig.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/effects/TrailRenderer.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "graphics/stage/ActionView.hpp"

#include <algorithm>
#include <array>

namespace {

constexpr std::array<std::string_view, 2> BLOWS{"effects/hit", "effects/strong-hit"};

}

bool BlowPicture::IsBlow(const std::string& effect) {
    return std::ranges::count(BLOWS, effect) > 0;
}

/// The trail lies along the part of the weapon that strikes.
void BlowPicture::Begin(ActionPicture& newStriker, const std::string& carried, const ElementLook& element) {
    striker = &newStriker;
    bits = element.bits;
    GameObject* const hand = CharacterRig::FindNode(striker->GetGameObject(), CharacterNode::g_R_Weapon);
    weapon = &Weapon::Named(carried);
    if (!hand || weapon->name.empty())
        return;
    const Vector3 along = Weapon::Along() * MODEL_SCALE;
    GameObject& object = hand->AddChild("trail");
    object.Add<MeshRenderer>().materials = {"magic"};
    trail = &object.Add<TrailRenderer>();
    trail->from = along * weapon->edge;
    trail->to = along * weapon->tip;
    trail->time = 0.11f;
    trail->color = Mix(element.light, Color{1, 1, 1, 1}, 0.3f);
    trail->color.a = 0.75f;
}

void BlowPicture::ChangeHands() {
    GameObject* const hand = CharacterRig::FindNode(striker->GetGameObject(), CharacterNode::g_R_Weapon);
    if (hand && trail)
        trail->GetGameObject().SetParent(*hand);
}

void BlowPicture::Follow(Vector3 body, float ownTime, float sideTime, bool mayStrike) {
    if (!trail)
        return;
    constexpr float FAST = 22;                        // what moves slower than that is no strike, but a run or a leap
    constexpr float UPWARDS = 0.4f, BACKWARDS = 0.3f; // what rises, or goes back, more steeply only draws back
    const Vector3 tip = trail->GetTransform().LocalToWorld().Point(trail->to) - body;
    const Vector3 way = tip - std::exchange(lastTip, tip);
    const float length = way.Length(), onwards = Dot(way, striker->GetTransform().Rotation().Rotate({0, 0, 1}));
    trail->emitting = mayStrike && ownTime > 0 && length / ownTime > FAST && way.y < length * UPWARDS &&
                      onwards > -length * BACKWARDS;
    if (trail->emitting)
        strike = way.Normalized();
    // It goes out also while a hit holds the weapon: behind its trace is who was struck.
    const float frameTime = trail->Clock().DeltaTime();
    trail->simulationSpeed = frameTime > 0 ? std::max(ownTime, sideTime) / frameTime : 0;
}

BlowPicture::Contact BlowPicture::Meet(Vector3 ahead, Vector3 chest) const {
    constexpr float BODY = 0.32f, REACH = 2.5f, HIGHEST = -0.05f, LOWEST = -0.25f; // from the middle of the chest
    constexpr float ASIDE = 0.75f, STEEP = 0.3f, LEAST = 0.14f; // none may fly into the face, nor all to the feet
    Contact contact{.place = ahead * BODY, .way = ahead * -1};
    contact.way.y = -LEAST;
    if (trail) {
        const Matrix held = trail->GetTransform().LocalToWorld();
        const Vector3 near = held.Point(trail->from), blade = held.Point(trail->to) - near;
        const float part = std::clamp(Dot(chest - near, blade) / std::max(Dot(blade, blade), 0.001f), 0.0f, 1.0f);
        if (const Vector3 there = near + blade * part - chest; there.Length() < REACH) {
            contact.isNear = true;
            contact.place = (contact.place + there.Normalized() * BODY) * 0.5f;
            contact.place.y = there.y;
            // Rather aside than onwards, where the camera looks: there they would fly before the face.
            const Vector3 along{strike.x, 0, strike.z}, towards = ahead * Dot(along, ahead);
            contact.way = (along - towards * ASIDE).Normalized();
            contact.way.y = std::clamp(strike.y, -STEEP, -LEAST);
        }
    }
    contact.place.y = std::clamp(contact.place.y, LOWEST, HIGHEST);
    return contact;
}

/// Sparks fly from where the weapon meets the body, along the blow and in the colour of who strikes. They fly on while
/// the hit holds both, and no faster in a battle that goes fast: nobody would see them.
float BlowPicture::Land(const ActionPicture& struck, ParticleSystemGenerator::Order order, Vector3 chest) const {
    const auto& character = *striker->GetGameObject().Get<CharacterBase>();
    const std::string action = character.orvelEngine ? character.orvelEngine->GetActionName() : "";
    const bool isSpecial = action.starts_with(ActionNames::SSA), isStrong = order.model == BLOWS.back();
    const Vector3 place = struck.GetTransform().Position(), from = striker->GetTransform().Position() - place;
    const Vector3 ahead = Vector3{from.x, 0, from.z}.Normalized();
    Contact contact = Meet(ahead, chest);
    constexpr float HIGHER = 0.16f; // where no greater picture needs the room
    contact.place.y += isSpecial ? 0 : HIGHER;
    const Vector3 middle = order.position;
    order.getDeltaTime = striker->SparkClock();
    const auto throwOff = [&](const std::string& sparks) {
        order.model = sparks;
        order.position = middle + contact.place;
        order.rotation = Quaternion::Look(contact.way) * Quaternion::Euler({90, 0, 0}); // up is along it
        striker->Generate(order);
    };
    throwOff(!isSpecial ? order.model : isStrong ? "effects/great-hit" : "effects/quick-hit");
    if (isSpecial)
        return 1;
    const bool isShot = !contact.isNear && trail;
    const float lower = isShot ? 0.12f : 0.06f; // than the sparks, for it is taller
    // The second blow finds him where the first has driven him, but drives him no further than that.
    const Vector3 driven = contact.isNear ? ahead * Dot(place - chest, ahead) : Vector3{};
    if (contact.isNear || isShot) {
        order.position = middle + driven + Vector3{0, std::min(contact.place.y, 0.0f) - lower, 0};
        ShowMark(order, isShot);
    }
    if (isShot)
        throwOff(bits);
    return contact.isNear ? weapon->weight : 1;
}

/// What its weapon leaves in the air with a plain blow, small beside what special skills leave. It faces the camera and
/// lies along the swing on whoever is struck, lower than his face and behind the weapon.
void BlowPicture::ShowMark(ParticleSystemGenerator::Order order, bool isShot) const {
    constexpr float LEAST = 0.2f, MOST = 0.7f;  // how far it leans
    const float onwards = isShot ? 0.5f : 0.6f; // to where the blow drives the body
    const float nearer = isShot ? 0.4f : 0;     // before the body, where no weapon is
    const float higher = isShot ? 0 : 0.2f;     // the more it leans, the lower lies what is behind its back
    const Vector3 place = order.position;
    const Vector3 towards = (striker->Picture()->camera->GetTransform().Position() - place).Normalized();
    const Vector3 ahead = striker->GetTransform().Rotation().Rotate({0, 0, 1});
    const Vector3 across = (ahead - towards * Dot(ahead, towards)).Normalized();
    const Vector3 side = Cross(across, towards), up = side * (side.y < 0 ? -1.0f : 1.0f);
    const float lean = std::clamp(Dot(strike, across) / std::max(-Dot(strike, up), 0.01f), LEAST, MOST);
    order.model = "effects/" + std::string(weapon->name) + "-blow";
    order.position = place + across * (Dot(ahead, across) * onwards) + towards * nearer + up * (lean * higher);
    order.rotation = Quaternion::Look(across + up * lean, up - across * lean);
    order.offsetRotation = {}; // it faces the camera, wherever the sparks fly
    order.rotationParent = {};
    striker->Generate(std::move(order));
}
