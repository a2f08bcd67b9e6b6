#pragma once

#include "graphics/Look.hpp"

#include <cstdint>

class SpaceMesh;

/// Where battles take place: an arena on a rock in the sky, as "stages/<name>.json" tells it.
struct StageLook {
    WrittenColor stone, inlay, rim; // of the floor
    WrittenColor skyLow, skyHigh;   // at the horizon, and above
    WrittenColor far, glow;         // islands in the distance; the lights on the pillars
    int pillars = 10;
    std::uint32_t seed = 1; // of what is nowhere quite the same
    FIELDS(stone, inlay, rim, skyLow, skyHigh, far, glow, pillars, seed)
};

std::shared_ptr<const SpaceMesh> MakeStage(const StageLook& look);
/// The sky behind it, with islands and drifting clouds.
std::shared_ptr<const SpaceMesh> MakeDistance(const StageLook& look);
/// The round shadow that lies under somebody: dark in the middle, clear at the edge, with a radius of 1.
std::shared_ptr<const SpaceMesh> MakeShadow();
/// Rings and a star of light on the ground, with a radius of 1.
std::shared_ptr<const SpaceMesh> MakeMagicCircle();
