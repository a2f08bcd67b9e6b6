#pragma once

#include "figures/places/Site.hpp"

// What lies on the ground, each thing a little higher than what it lies on. Nothing reaches 1.5 cm: above are the
// fighters' shadows.

/// A round ground that shows `site.ground`.
struct Ground {
    float from = 0, height = 0, reach = 150;
    float fall = 0; // how steeply it goes down beyond 10 m from the middle
};
void AddGround(Site& site, const Ground& ground = {});

/// A spot with a wobbly edge.
struct Patch {
    Vector3 at;
    float wide, deep;
    Color color;
    float turn = 0;
    int sides = 16;
    float wobble = 0.16f;
};
void AddPatch(Site& site, const Patch& patch);

/// A line through all points, in small steps.
std::vector<Vector3> Through(const std::vector<Vector3>& points);
void AddBand(Site& site, const std::vector<Vector3>& points, float width, Color color, float ragged);

/// Boards along x, each a little different. Between them shows what lies below.
void AddBoards(Site& site, Vector3 low, Vector3 high, float width, Color color);
/// Stones with round corners, in rows; a part of them is missing.
void AddCobbles(Site& site, float reach, float size, float missing);
/// The colour of joints. They pale with distance, or they would flicker once they are thinner than a dot.
Color JointColor(Color dark, Color stone, Vector3 at);

/// Light on the waves, all around from one distance to another.
void AddGlitter(Site& site, float from, float to, float height, int count, Color color);
/// It holds the sky.
void AddPuddle(Site& site, Vector3 at, float size);

// In the foreground lies the shade of something unseen.
void AddLeafShade(Site& site, Vector3 at, Vector3 reach, int count);
void AddPennantShade(Site& site);
