#pragma once

#include <memory>

class SpaceMesh;

/// The shadow that lies under somebody: dark in the middle, clear at the edge, longer on the side away from the sun.
std::shared_ptr<const SpaceMesh> MakeShadow();
/// Rings and a star of light on the ground, with a radius of 1.
std::shared_ptr<const SpaceMesh> MakeMagicCircle();
