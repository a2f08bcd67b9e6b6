#pragma once

#include "figures/Numbers.hpp"
#include "figures/model/MeshBuilder.hpp"
#include "figures/places/Light.hpp"

/// The fighters stand at (0, 0, 0) and (0, 0, 8). The second player looks back: a place has two fronts.
const Vector3 MIDDLE{0, 0, 4}, UP{0, 1, 0}, CAMERA{-2, 1.75f, -7.5f}, OTHER_CAMERA{2, 1.75f, 15.5f};

/// Seen from the middle: 0 is to the right, a quarter turn is ahead of the first player.
Vector3 Around(float angle, float radius, float height = 0);
/// There a player's camera looks when he strikes, and when he is struck: these views tell the place, too.
constexpr std::array STRIKES{0.8f, 0.29f, 0.8f + PI, 0.29f + PI}; // the last two are the second player's

/// From 0 to 1: where a second colour shows on the ground.
float Spots(Vector3 at);
void Paint(SpaceVertex& corner, Color color);
/// How far the wind bends it: half a metre at most.
void SetSway(SpaceVertex& corner, float metres);

/// Where one part of a place is built: all that the tools beside this file work with.
class Site {
public:
    Site(const StageLook& look, std::vector<Lamp> lamps);
    Site(const Site&) = delete;
    Site& operator=(const Site&) = delete;

    const StageLook& look;
    const Light light;
    Dice dice;
    MeshBuilder mesh;
    std::function<Color(Vector3)> ground;                                // its colour: plants and shadows take it on
    std::function<bool(Vector3)> isBare = [](Vector3) { return false; }; // where nothing grows

    struct Spot {
        Vector3 at;
        float turn = 0, size = 1;
        bool hasShadow = true;
    };
    /// Puts there what `build` adds around the origin, with its front towards the first player.
    void Put(const Spot& spot, const std::function<void()>& build);

    /// What has been added since `firstCorner` turns around a hub, so many radians a second.
    void Turn(std::size_t firstCorner, Vector3 hub, float speed);

    /// The ground's colour there; `sunny` is 0 in full shadow.
    Color ShadeAt(Vector3 at, float sunny) const;
    /// Whether nobody stands within `room`.
    static bool IsFree(Vector3 at, float room = 1.1f);
    /// Whether a camera is near: nothing higher than a knee may stand there.
    static bool IsInTheWay(Vector3 at);

    /// Once all is there: what sun, lamps and haze make of its colours, and what turns.
    void Complete();

private:
    struct Wheel {
        std::size_t first, end; // its corners
        Vector3 hub;
        float speed, turn = 0; // turn: where its axle looks
    };

    void CastShadow(std::size_t firstCorner, std::size_t firstIndex);

    std::vector<Wheel> wheels;
};
