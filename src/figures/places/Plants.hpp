#pragma once

#include "figures/places/Site.hpp"

void AddTuft(Site& site, Vector3 at, float height, Color color, int blades);
/// Grass in patches, up to `reach` metres from the middle.
void AddGrass(Site& site, int count, float height, Color color, float reach = 15);
void AddFlowers(Site& site, int count, float reach, const std::vector<Color>& colors);
/// What lies before the camera, under the interface: larger than all else, so it has to be there.
void AddForeground(Site& site, int tufts, int flowers, const std::vector<Color>& colors);

/// A ball of leaves, dark below.
struct Crown {
    Vector3 center, radii;
    Color color;
    int leaves;
    float leaf = 0.36f; // how long one is
};
void AddCrown(Site& site, const Crown& crown);

struct Tree {
    float x, z, high, wide;
    int leaves = 70;
};
void AddTree(Site& site, const Tree& tree, Color leaf);
/// Each in its place, and a little darker or lighter: a number from `darkest` to `lightest`.
void AddTrees(Site& site, const std::vector<Tree>& trees, float darkest, float lightest);
/// All around, ahead of the first player.
void AddBushes(Site& site, int count);
