#pragma once

#include <memory>
#include <string>

class SpaceMesh;

/// What blows and special skills leave in the air, in "magic/": shapes of light about 1 in size. Their first material
/// is the element's colour, the second one white within. Nothing for another name.
///
/// - "crescent": what a great cut leaves. It stands upright around its place, its back ahead. The back of a "cut" is
///   where it is itself, so that it can thin out.
/// - "claws": what three claws tear, from above downwards. It faces forwards and backwards. "scratches" are thinner.
/// - "blade": what a fan throws, as thin as a new moon and upright as a "cut".
/// - "bump", "gust", "thrust" and "halo": what a hammer, a fan, a spear and a staff leave, upright as a "cut".
/// - "orb": what a staff throws, with a tail behind it.
/// - "rift": light that breaks out of the ground along a line ahead.
/// - "half-sun": the right half of a disc with rays, which faces forwards and backwards. "cut-sun" isn't white within.
/// - "crown": what a heavy blow throws up around it, as a drop does in water.
/// - "pillar": light that falls from the sky, 1 high. It lies 1 behind its middle, and leaves free what stands there as
///   long as only its width is scaled.
/// - "seal": a circle of signs, which lies flat.
/// - "stake": one of its lights, which stuck in the ground.
/// - "wave": a ring that runs over the ground.
/// - "eye": of a storm, a ring with strokes of wind within.
/// - "cracks": light in the ground that it breaks open.
/// - "hammer": on both ends of a hammer's head, when it hangs on the same node.
/// - "whirl": bands of wind around a way upwards, 1 high. They wind up when it turns about its own upward axis.
/// - "lance": a point ahead, with a tail.
/// - "needles": many thrusts ahead at once.
/// - "rings": what the air does around a lance.
/// - "star": spikes to all sides, as something bursts.
std::shared_ptr<const SpaceMesh> MakeMagic(const std::string& name);
