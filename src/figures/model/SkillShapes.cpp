/*
 * Builds the shapes of light that skills show, mostly as bands between two edges, each edge a
 * function from a share of the way to a place. SkillShapes offers them as a table of names and
 * functions, and each function appends to the builder it is given. Except for the cut sun, each
 * calls EndSection once: the broad body comes before it, a narrower core after it. Both passes
 * take the same numbers from Hash, where they use it, so that the core lies within its body. Where
 * there are parts in LINE, they are added first and reach a little farther than the light over
 * them.
 */
#include "figures/Weapon.hpp"
#include "figures/model/MagicShapes.hpp"
#include "figures/model/Rig.hpp"

#include <array>
#include <cmath>

namespace {

/// Light that breaks out of the ground along a line ahead, about 1 high: flames side by side, each leaning onwards.
void AddRift(MeshBuilder& mesh) {
    constexpr int FLAMES = 15;
    // Wider moves both feet and the tip outwards, or inwards when it is negative, and lower takes
    // a share off the height. The core gets 0.65 of the height less 0.035.
    const auto flames = [&](Color color, float wider, float lower) {
        for (int i = 0; i < FLAMES; i++) {
            // Runs from -0.967 to 0.967 in steps of 0.133. A flame's foot is 0.2 long, so
            // neighbours overlap and leave no gap in the line.
            const float part = (static_cast<float>(i) + 0.5f) / FLAMES, along = part * 2 - 1;
            const float high = (0.35f + 0.65f * Hash(i, 0)) * (0.3f + 0.7f * Swelling(part)) * (1 - lower) + wider;
            const std::size_t first = mesh.AddCorner({0, 0, along - 0.12f - wider}, color, {}, {0, 1, 0});
            mesh.AddCorner({0, 0, along + 0.08f + wider}, color, {}, {0, 1, 0});
            // The tip lies 0.14 onwards, beyond the front foot at 0.08, which makes the flame
            // lean.
            mesh.AddCorner({0, high, along + 0.14f}, color, {}, {0, 1, 0});
            mesh.Triangle(first, first + 1, first + 2);
        }
    };
    flames(LINE, 0.025f, 0);
    flames(LIGHT, 0, 0);
    mesh.EndSection();
    flames(LIGHT, -0.035f, 0.35f);
}

/// Half of a low sun, on the right of who looks ahead. Its rays stand apart from it. It goes out when it is cut.
void AddSun(MeshBuilder& mesh, bool isCut) {
    constexpr int RAYS = 8;
    constexpr float RIM = 0.015f;
    // Counts from the top towards positive x, so half a turn, from 0 to PI, stays on the right
    // side.
    const auto at = [](float angle, float radius) {
        return Vector3{std::sin(angle) * radius, std::cos(angle) * radius, 0};
    };
    const auto ring = [&](Color color, float outer, float inner) {
        AddBand(
            mesh, 24, color, [=](float part) { return at(PI * part, outer); },
            [=](float part) { return at(PI * part, inner); });
    };
    // Rays start at 0.7, clear of the disc's ink, which ends at 0.635. The tip moves out by twice
    // the margin, as a line of even width around a sharp point reaches farther there than at its
    // sides.
    const auto rays = [&](Color color, float wider) {
        for (int i = 0; i < RAYS; i++) {
            const float angle = PI * (static_cast<float>(i) + 0.5f) / RAYS, half = 0.13f + wider;
            const std::size_t first = mesh.AddCorner(at(angle - half, 0.7f - wider), color, {}, {0, 1, 0});
            mesh.AddCorner(at(angle + half, 0.7f - wider), color, {}, {0, 1, 0});
            mesh.AddCorner(at(angle, (i % 2 == 0 ? 1 : 0.9f) + wider * 2), color, {}, {0, 1, 0});
            mesh.Triangle(first, first + 1, first + 2);
        }
    };
    rays(LINE, RIM);
    rays(LIGHT, 0);
    ring(LINE, 0.62f + RIM, 0.62f);
    // A cut sun is filled down to its middle here and gets no core. Otherwise this is only a rim
    // from 0.56 to 0.62, and the disc within it follows in the next section.
    ring(LIGHT, 0.62f, isCut ? 0 : 0.56f);
    if (isCut)
        return;
    mesh.EndSection();
    ring(LIGHT, 0.56f, 0);
}

/// Blades around a circle that bend outwards, uneven as a splash.
void AddTeeth(MeshBuilder& mesh, int count, float radius, float lean, float height, float wide) {
    constexpr int STEPS = 5;
    for (int i = 0; i < count; i++) {
        const float step = 2 * PI / static_cast<float>(count),
                    angle = step * (static_cast<float>(i) + 0.4f * Hash(i, 0));
        // Every second tooth is low. The share of the full height is used again below for the
        // lean, so a lower tooth also bends out less.
        const float high = height * (i % 2 ? 0.4f + 0.25f * Hash(i, 0) : 0.75f + 0.25f * Hash(i, 0));
        const auto edge = [=](float side) {
            return [=](float part) {
                // The square keeps the foot nearly upright and leaves most of the bend to the tip,
                // while the turn carries the tooth a fifth of a step sideways.
                const float far = radius + lean * high / height * part * part, turn = angle + 0.2f * step * part;
                // The width falls to nothing at the end, so both edges meet in a point. At the
                // foot, wide = 0.5 makes a tooth fill its whole step.
                const float around = turn + side * step * wide * (1 - part) * (1 - 0.35f * part);
                // Rises faster at first: halfway along it is at 0.5 * 1.125 = 0.56 of its height,
                // and at the end at all of it.
                return Edge{{std::cos(around) * far, high * part * (1.25f - 0.25f * part), std::sin(around) * far}, 1};
            };
        };
        AddBand(mesh, STEPS, edge(-1), edge(1));
    }
}

void AddCrown(MeshBuilder& mesh) {
    AddTeeth(mesh, 11, 0.78f, 0.5f, 1, 0.5f);
    const auto ground = [](float radius, float alpha) {
        return [=](float part) {
            return Edge{{std::cos(2 * PI * part) * radius, 0.02f, std::sin(2 * PI * part) * radius}, alpha};
        };
    };
    // A glow on the ground that starts from nothing at 0.35 and is strongest just before the feet
    // of the teeth at 0.78.
    AddBand(mesh, 32, ground(0.35f, 0), ground(0.75f, 0.8f));
    mesh.EndSection();
    // The count has to be the same as for the outer teeth, since the angles come from it. Then
    // each narrow tooth stands in a broad one.
    AddTeeth(mesh, 11, 0.775f, 0.4f, 0.8f, 0.22f);
}

/// The ground breaks open: jagged ways from its middle, each with a branch.
void AddCracks(MeshBuilder& mesh) {
    constexpr int WAYS = 9, BENDS = 5;
    // Draws one crack and returns the place where a branch may leave it. The number picks its
    // bends: with 7 per number and 5 bends, no two cracks share a value, and the same number gives
    // the same crack again.
    const auto way = [&](Vector3 from, float angle, float length, float wide, int number) {
        std::vector<Vector3> places{from};
        for (int i = 1; i <= BENDS; i++) {
            // Bends go left and right of the angle in turn, so the crack is jagged but keeps its
            // direction as a whole.
            const float bent = angle + (i % 2 ? 0.42f : -0.42f) * (0.6f + 0.8f * Hash(number * 7 + i, 0));
            places.push_back(places.back() + Vector3{std::cos(bent), 0, std::sin(bent)} * (length / BENDS));
        }
        const auto edge = [&](float side) {
            return [&, side](float part) {
                // Narrows to a point at the far end. The edges move apart across the general
                // direction and not across each bend.
                const float across = side * wide * (1 - part);
                // The band has as many steps as there are bends, so the share falls on whole
                // places. Rounding protects against a product just below one: 0.6 * 5 + 0.5 gives
                // 3, and the end gives 5, the last of six places.
                const Vector3 place = places[static_cast<std::size_t>(part * BENDS + 0.5f)];
                return Edge{place + Vector3{-std::sin(angle), 0, std::cos(angle)} * across, 1};
            };
        };
        AddBand(mesh, BENDS, edge(-1), edge(1));
        return places[2];
    };
    // The same cracks twice, broad and then narrow, with the section ending in between.
    for (const float inner : {0.062f, 0.026f}) {
        for (int i = 0; i < WAYS; i++) {
            const float angle = 2 * PI * (static_cast<float>(i) + 0.5f * Hash(i, 0)) / WAYS;
            const float length = 0.68f + 0.32f * Hash(i + 20, 0);
            const Vector3 fork = way({0, 0.03f, 0}, angle, length, inner, i);
            // At the second of five bends the main crack has narrowed to 1 - 2 / 5 = 0.6 of its
            // width, so the branch starts just as wide as the crack is there.
            way(fork, angle + (i % 2 ? 0.8f : -0.8f), length * 0.4f, inner * 0.6f, i + 40);
        }
        if (inner > 0.05f)
            mesh.EndSection();
    }
}

/// Both ends of its head, as the weapon itself lies in a hand: it has the size of figures.
void AddHammer(MeshBuilder& mesh) {
    const Vector3 along = Weapon::Along(), aside = Weapon::Aside();
    for (const bool isWithin : {false, true}) {
        // The core is narrower but ends at 0.178, beyond the 0.17 of the outer piece. Otherwise it
        // would be shut in behind its face.
        const float from = isWithin ? 0.16f : 0.115f, to = isWithin ? 0.178f : 0.17f, wide = isWithin ? 0.062f : 0.1f;
        for (const float end : {-1.0f, 1.0f})
            mesh.Loft({{along * 0.54f + aside * (end * from), wide, wide, LIGHT, {}, aside, 1},
                       {along * 0.54f + aside * (end * to), wide, wide, LIGHT, {}, aside, 1}},
                      12);
        if (!isWithin)
            mesh.EndSection();
    }
}

/// Stands behind whoever is struck, as he looks, so that he is seen before its light.
void AddPillar(MeshBuilder& mesh) {
    const auto wall = [&](float radius, float alpha) {
        const auto at = [=](float high, float wider) {
            return [=](float part) {
                // The second half of the turn, where the sine is negative: the wall is an arc that
                // bulges backwards from z = -1. It is flattened to 0.3, so with a radius of 1 it
                // reaches z = -1.3 at most.
                const float angle = PI * (1 + part), far = radius * wider;
                return Edge{{std::cos(angle) * far, high, std::sin(angle) * 0.3f * far - 1}, alpha};
            };
        };
        // Each band begins with the very edge where the last one ended, which keeps the wall
        // without gaps. A new height has to be put into both.
        AddBand(mesh, 20, at(0, 1.3f), at(0.05f, 1.06f)); // it spreads where it meets the ground
        AddBand(mesh, 20, at(0.05f, 1.06f), at(0.12f, 1));
        AddBand(mesh, 20, at(0.12f, 1), at(1, 1));
    };
    wall(1, 0.45f);
    wall(0.84f, 0.75f);
    mesh.EndSection();
    // Because a smaller radius also bulges less, the core reaches back only to about -1.19 and
    // stands before the outer walls.
    wall(0.62f, 1);
}

/// Signs between two rings, and a star within.
void AddSeal(MeshBuilder& mesh) {
    const auto at = [](float radius, float part) {
        return Vector3{std::cos(2 * PI * part) * radius, 0.03f, std::sin(2 * PI * part) * radius};
    };
    const auto addRing = [&](float inner, float outer, float alpha) {
        const auto edge = [=](float radius) { return [=](float part) { return Edge{at(radius, part), alpha}; }; };
        AddBand(mesh, 48, edge(inner), edge(outer));
    };
    // The width is to each side, so a line is twice as broad as the number. Its ends must differ,
    // for the direction comes from their difference.
    const auto addLine = [&](Vector3 from, Vector3 to, float wide, float alpha) {
        const Vector3 way = (to - from).Normalized(), aside = Vector3{-way.z, 0, way.x} * wide;
        const auto edge = [=](float side) {
            return [=](float part) { return Edge{from + (to - from) * part + aside * side, alpha}; };
        };
        AddBand(mesh, 1, edge(-1), edge(1));
    };
    constexpr int SIGNS = 16, POINTS = 8;
    const auto addLineOfRing = [&](float inner, float outer) {
        const auto edge = [=](float radius) { return [=](float part) { return at(radius, part); }; };
        AddBand(mesh, 48, LINE, edge(inner), edge(outer));
    };
    // Dark rings that stick out by 0.015 or 0.01 on both sides of the light rings below. They
    // repeat those radii, so the two lists have to be changed together.
    addLineOfRing(0.905f, 1.015f);
    addLineOfRing(0.65f, 0.71f);
    addLineOfRing(0.25f, 0.31f);
    addRing(0.92f, 1, 0.95f);
    addRing(0.66f, 0.7f, 0.9f);
    addRing(0.26f, 0.3f, 0.9f);
    for (int i = 0; i < SIGNS; i++) {
        // Signs are centred at 0.81, midway between the rings that end at 0.7 and begin at 0.92.
        // Every fourth is 0.12 long and the others 0.06.
        const float part = (static_cast<float>(i) + 0.5f) / SIGNS, high = i % 4 == 0 ? 0.06f : 0.03f;
        addLine(at(0.81f - high, part), at(0.81f + high, part), i % 2 ? 0.035f : 0.018f, 0.9f);
    }
    for (int i = 0; i < POINTS; i++) {
        // Each point is joined to the third one after it, which draws a star of eight points.
        // Shares above 1 just go round again. The lines pass the middle at 0.67 * cos(67.5
        // degrees) = 0.256, so they touch the inner ring.
        const float from = static_cast<float>(i) / POINTS, to = static_cast<float>(i + 3) / POINTS;
        addLine(at(0.67f, from), at(0.67f, to), 0.009f, 0.8f);
    }
    mesh.EndSection();
    addRing(0.945f, 0.975f, 1);
    addRing(0.675f, 0.685f, 1);
}

/// Has fallen from the sky, and stands in the ground.
void AddStake(MeshBuilder& mesh) {
    for (const float part : {1.0f, 0.5f}) {
        // The outer spindle goes from 0 to 1. The core is half as thick and goes from 0.08 to
        // 0.76, so it stays off both tips.
        const float wide = 0.07f * part, low = 0.16f * (1 - part);
        mesh.Loft({{{0, low, 0}, 0, 0, LIGHT}, {{0, 0.3f, 0}, wide, wide, LIGHT}, {{0, 1 - low * 3, 0}, 0, 0, LIGHT}},
                  4, false);
        if (part == 1)
            mesh.EndSection();
    }
}

/// Steep outside, with a torn edge within.
void AddWave(MeshBuilder& mesh) {
    const auto ring = [](float radius, float high, float uneven, float alpha) {
        return [=](float part) {
            // Turns the share back into the number of its step. The remainder makes step 48 the
            // same as step 0, or the torn edge wouldn't meet where the ring closes.
            const int step = static_cast<int>(part * 48 + 0.5f) % 48;
            const float angle = 2 * PI * part, far = radius - uneven * Hash(step, 0);
            return Edge{{std::cos(angle) * far, 0.03f + high, std::sin(angle) * far}, alpha};
        };
    };
    // Bands with a colour take bare places, so this keeps only the place of an edge.
    const auto line = [&](float radius) { return [=](float part) { return ring(radius, 0, 0, 1)(part).place; }; };
    AddBand(mesh, 48, LINE, line(1), line(1.02f));
    AddBand(mesh, 48, ring(1, 0, 0, 0.9f), ring(1 - 0.04f, 0, 0.088f, 0.7f));
    // Rises by 0.13 while it goes out by only 0.03, and fades to nothing at the top.
    AddBand(mesh, 48, ring(1, 0, 0, 0.8f), ring(1.03f, 0.13f, 0, 0));
    mesh.EndSection();
    // Lies 0.01 higher than the ring on the ground, so that the two don't share one plane.
    AddBand(mesh, 48, ring(0.99f, 0.01f, 0, 1), ring(1 - 0.024f, 0.01f, 0.02f, 1));
}

/// A smooth ring overhead. Strokes of wind run round within.
void AddEye(MeshBuilder& mesh) {
    struct Stroke {
        float from, length, radius, width; // from and length as parts of the circle
    };
    // Some go past 1, such as 0.84 + 0.2, and simply run on over the start of the circle.
    constexpr Stroke STROKES[] = {{0, 0.36f, 0.84f, 0.07f},     {0.34f, 0.3f, 0.87f, 0.06f},
                                  {0.62f, 0.4f, 0.83f, 0.075f}, {0.14f, 0.26f, 0.71f, 0.045f},
                                  {0.5f, 0.3f, 0.69f, 0.05f},   {0.84f, 0.2f, 0.73f, 0.04f}};
    const auto at = [](float part, float radius, float high, float alpha) {
        const float angle = 2 * PI * part;
        return Edge{{std::cos(angle) * radius, 0.03f + high, std::sin(angle) * radius}, alpha};
    };
    const auto ring = [&](float radius, float high, float alpha) {
        return [=](float part) { return at(part, radius, high, alpha); };
    };
    const auto strokes = [&](float thick, float high) {
        for (const Stroke& stroke : STROKES) {
            const auto edge = [&](float side) {
                return [=](float part) {
                    // A stroke winds inwards by 0.07 from its start to its end. Thick changes only
                    // its width, so the thin strokes of the core follow the same path.
                    const float inwards = 0.07f * part, wide = side * thick * stroke.width * Swelling(part) / 2;
                    return at(stroke.from + stroke.length * part, stroke.radius - inwards + wide, high, 1);
                };
            };
            AddBand(mesh, 14, edge(-1), edge(1));
        }
    };
    const auto line = [&](float radius) { return [=](float part) { return at(part, radius, 0, 1).place; }; };
    AddBand(mesh, 48, LINE, line(0.9f), line(1.015f));
    AddBand(mesh, 48, ring(1, 0, 0.95f), ring(0.91f, 0, 0.95f));
    AddBand(mesh, 48, ring(1, 0, 0.8f), ring(1.03f, 0.13f, 0));
    strokes(1, 0);
    mesh.EndSection();
    AddBand(mesh, 48, ring(0.985f, 0.01f, 1), ring(0.935f, 0.01f, 1));
    strokes(0.45f, 0.01f);
}

void AddWhirl(MeshBuilder& mesh) {
    constexpr int BANDS = 3; // with room between them: somebody stands within
    const auto radiusAt = [](float high) { return 0.42f + 0.58f * high * high; }; // a funnel
    const auto wall = [&](float high, float alpha) {
        // Slightly within the funnel, at 0.96 of its radius, so that the bands run outside this
        // faint wall.
        return [=](float part) {
            const float angle = 2 * PI * part, radius = radiusAt(high) * 0.96f;
            return Edge{{std::cos(angle) * radius, high, std::sin(angle) * radius}, alpha};
        };
    };
    // Two pieces, because a band is straight between its edges and the funnel is curved: its
    // radius is 0.42 on the ground, 0.57 at half height and 0.89 at 0.9.
    for (const auto& [low, high] : {std::pair{0.0f, 0.5f}, {0.5f, 0.9f}})
        AddBand(mesh, 24, wall(low, 0.1f), wall(high, 0.1f));
    const auto bands = [&](Color color, float width, float line) {
        for (int band = 0; band < BANDS; band++) {
            const auto edge = [=](float side) {
                return [=](float part) {
                    const float high = 0.02f + 0.9f * part + 0.03f * static_cast<float>(band);
                    // The three bands start a third of a circle apart and each winds 1.3 times
                    // round on its way up.
                    const float angle = 2 * PI * (static_cast<float>(band) / BANDS + 1.3f * part);
                    // The line is added after the swelling, so the dark margin has the same width
                    // even where a band is thin.
                    const float radius = radiusAt(high), half = width * 0.5f * Swelling(part) + line;
                    return Vector3{std::cos(angle) * radius, high + side * half, std::sin(angle) * radius};
                };
            };
            AddBand(mesh, 30, color, edge(-1), edge(1));
        }
    };
    bands(LINE, 0.085f, 0.009f);
    bands(LIGHT, 0.085f, 0);
    mesh.EndSection();
    bands(LIGHT, 0.03f, 0);
}

void AddLance(MeshBuilder& mesh) {
    const auto cone = [&](float radius, float from, float to, float alpha, float end) {
        const auto at = [=](float along, float wide, float seen) {
            return [=](float part) {
                return Edge{{std::cos(2 * PI * part) * wide, std::sin(2 * PI * part) * wide, along}, seen};
            };
        };
        // The widest place is 0.3 of the length behind the tip: for the outer cone 1 - 2.6 * 0.3 =
        // 0.22. From there it narrows to 0.3 of its radius and fades towards the rear.
        const float middle = to - (to - from) * 0.3f;
        AddBand(mesh, 16, at(to, 0, alpha), at(middle, radius, alpha));
        AddBand(mesh, 16, at(middle, radius, alpha), at(from, radius * 0.3f, end));
    };
    cone(0.2f, -1.6f, 1, 0.85f, 0);
    mesh.EndSection();
    cone(0.09f, -1.1f, 0.96f, 1, 0.2f);
}

/// The air parts before a lance.
void AddRings(MeshBuilder& mesh) {
    for (const float part : {1.0f, 0.35f}) {
        for (int i = 0; i < 3; i++) {
            const auto edge = [i](float wider) {
                return [=](float along) {
                    const float radius = 0.34f + 0.18f * static_cast<float>(i) + wider, angle = 2 * PI * along;
                    // Each ring is larger than the one before and lies half a unit farther back.
                    // Its outer edge lies behind its inner one, so the rings are slanted like
                    // parts of a cone.
                    const float back = 0.25f - 0.5f * static_cast<float>(i) - wider * 1.6f;
                    return Edge{{std::cos(angle) * radius, std::sin(angle) * radius, back}, 1};
                };
            };
            AddBand(mesh, 64, edge(0), edge(0.07f * part));
        }
        if (part == 1)
            mesh.EndSection();
    }
}

/// A fan of thrusts, faster than the eye.
void AddNeedles(MeshBuilder& mesh) {
    constexpr int COUNT = 9;
    for (const float part : {1.0f, 0.5f}) {
        for (int i = 1; i <= COUNT; i++) {
            // Each thrust is turned about 137.5 degrees from the last. The root spreads them
            // evenly over a disc: the first is 0.15 off the axis and the last 0.44.
            const float turn = 2.39996f * static_cast<float>(i), off = 0.44f * std::sqrt(static_cast<float>(i) / COUNT);
            const Vector3 way = Vector3{std::cos(turn) * off, std::sin(turn) * off, 1}.Normalized();
            const float start = 0.3f * Hash(i, 0), end = 0.8f + 0.2f * Hash(i + 9, 0), wide = 0.022f * part;
            const float thick = end - 0.22f;
            // The core starts 0.05 later and ends 0.025 sooner than the outer needle, and both are
            // thickest 0.22 before the full end.
            mesh.Loft({{way * (start + 0.1f * (1 - part)), 0, 0, LIGHT, {}, way},
                       {way * thick, wide, wide, LIGHT, {}, way},
                       {way * (end - 0.05f * (1 - part)), 0, 0, LIGHT, {}, way}},
                      4, false);
        }
        if (part == 1)
            mesh.EndSection();
    }
}

void AddStar(MeshBuilder& mesh) {
    constexpr int SPIKES = 22;
    const auto spikes = [&](Color color, float longer, float wide) {
        for (int i = 0; i < SPIKES; i++) { // evenly over a ball
            // Equal steps in height cut a ball into belts of equal area, so one spike for each
            // gives an even spread. Heights go from 0.955 to -0.955, which keeps the root below
            // from a negative number.
            const float high = 1 - 2 * (static_cast<float>(i) + 0.5f) / SPIKES,
                        angle = 2.39996f * static_cast<float>(i);
            const float flat = std::sqrt(1 - high * high);
            const Vector3 way{std::cos(angle) * flat, high, std::sin(angle) * flat};
            const float length = (0.5f + 0.5f * Hash(i, 0)) * longer;
            // All spikes begin at the centre with their full width, so their feet run into each
            // other and need no ball to hold them.
            mesh.Loft({{{}, wide, wide, color, {}, way}, {way * length, 0, 0, color, {}, way}}, 3, false);
        }
    };
    spikes(LINE, 1.1f, 0.14f);
    spikes(LIGHT, 1, 0.11f);
    mesh.EndSection();
    spikes(LIGHT, 0.62f, 0.05f);
}

}

std::span<const MagicShape> SkillShapes() {
    // Functions without captures turn into plain pointers, which is how one AddSun serves two
    // names. Only the hammer gives a third value, as it is built in the measures of models and the
    // others are about 1 in size.
    static constexpr MagicShape SHAPES[] = {{"half-sun", [](MeshBuilder& mesh) { AddSun(mesh, false); }},
                                            {"cut-sun", [](MeshBuilder& mesh) { AddSun(mesh, true); }},
                                            {"rift", AddRift},
                                            {"crown", AddCrown},
                                            {"cracks", AddCracks},
                                            {"hammer", AddHammer, MODEL_SCALE},
                                            {"pillar", AddPillar},
                                            {"seal", AddSeal},
                                            {"stake", AddStake},
                                            {"wave", AddWave},
                                            {"eye", AddEye},
                                            {"whirl", AddWhirl},
                                            {"lance", AddLance},
                                            {"needles", AddNeedles},
                                            {"rings", AddRings},
                                            {"star", AddStar}};
    // The table is static, so the span stays valid after the return.
    return SHAPES;
}
