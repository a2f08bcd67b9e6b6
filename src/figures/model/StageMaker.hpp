#pragma once

#include "figures/Look.hpp"

#include <cstdint>
#include <string>

class SpaceMesh;

/// Where battles take place: a round floor of stone, and what lies around it, as "stages/<name>.json" tells it.
struct StageLook {
    std::string place = "sky";      // "arena", "meadow", "harbour", "ruins", "summit"; else nothing but air
    WrittenColor stone, inlay, rim; // of the floor
    WrittenColor skyLow, skyHigh;   // at the horizon, and above
    WrittenColor far, glow;         // islands in the distance; the lights on the pillars
    int pillars = 10;               // or what stands there in their place
    std::uint32_t seed = 1;         // of what is nowhere quite the same
    std::string music = "bgm_battle";
    FIELDS(place, stone, inlay, rim, skyLow, skyHigh, far, glow, pillars, seed, music)
};

std::shared_ptr<const SpaceMesh> MakeStage(const StageLook& look);
/// The sky behind it, with islands and drifting clouds.
std::shared_ptr<const SpaceMesh> MakeDistance(const StageLook& look);
/// The round shadow that lies under somebody: dark in the middle, clear at the edge, with a radius of 1.
std::shared_ptr<const SpaceMesh> MakeShadow();
/// Rings and a star of light on the ground, with a radius of 1.
std::shared_ptr<const SpaceMesh> MakeMagicCircle();
