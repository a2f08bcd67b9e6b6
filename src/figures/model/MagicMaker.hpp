#pragma once

#include <memory>
#include <string>

class SpaceMesh;

/// What special skills leave in the air, in "magic/": shapes of light about 1 in size. Their first material is the
/// element's colour, the second one white within. Nothing for another name.
///
/// - "crescent": what a great cut leaves. It stands upright, its back ahead.
/// - "claws": the same of three claws, side by side.
/// - "crown": what a heavy blow throws up around it, as a drop does in water.
/// - "cracks": light in the ground that it breaks open.
/// - "hammer": on both ends of a hammer's head, when it hangs on the same node.
/// - "pillar": light that falls from the sky, 1 high.
/// - "whirl": bands of wind around a way upwards, 1 high. They wind up when it turns about its own upward axis.
/// - "lance": a point ahead, with a tail.
/// - "needles": many thrusts ahead at once.
/// - "rings": what the air does around a lance.
/// - "star": spikes to all sides, as something bursts.
std::shared_ptr<const SpaceMesh> MakeMagic(const std::string& name);
