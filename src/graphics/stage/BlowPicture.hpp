#pragma once

#include "engine/math/Vector.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"

#include <string>

class ActionPicture;
class TrailRenderer;
struct Weapon;

/// How the weather of a character's element looks.
struct ElementLook {
    Color light{1, 1, 1, 1};            // of his magic and his blade
    const char* bits = "effects/wisps"; // fly on where it has struck from afar
};

/// What is seen of a character's blows: the trail of its weapon, and what flies and stays where it strikes.
class BlowPicture {
public:
    /// So documents say that somebody is struck. What is seen depends on who strikes, and how.
    static bool IsBlow(const std::string& effect);

    /// Nothing is seen of a weapon that nobody knows.
    void Begin(ActionPicture& newStriker, const std::string& carried, const ElementLook& element);
    /// The striker has another body now.
    void ChangeHands();
    /// The weapon moves, seen from the body's middle. It leaves a trail while it may strike, and does.
    void Follow(Vector3 body, float ownTime, float sideTime, bool mayStrike);
    /// On a chest, with the effect that its document asks for. Returns how hard that shakes the picture.
    float Land(const ActionPicture& struck, ParticleSystemGenerator::Order order, Vector3 chest) const;

private:
    /// Where it meets the body, seen from the chest, and which way it goes on.
    struct Contact {
        Vector3 place, way;
        bool isNear = false; // else it comes from afar
    };

    Contact Meet(Vector3 ahead, Vector3 chest) const;
    void ShowMark(ParticleSystemGenerator::Order order, bool isShot) const;

    Ref<ActionPicture> striker;
    Ref<TrailRenderer> trail;
    const Weapon* weapon = nullptr;
    const char* bits = nullptr;
    Vector3 lastTip; // of the weapon, seen from the body's middle
    Vector3 strike;  // the way that the tip took last as it struck
};
