#pragma once

#include "figures/places/Site.hpp"

// What stands or lies about, around the origin.

void AddCrate(Site& site, Color wood, float half = 0.42f);
void AddBarrel(Site& site, Color wood);
void AddSack(Site& site, Color cloth);
void AddHaystack(Site& site, Color straw);
void AddRock(Site& site, float size, Color color);
/// A hull without a sail when there is no mast.
void AddBoat(Site& site, Color hull, Color sail, float mast);

/// Pennants, or lanterns, on a line that sags.
struct Line {
    Vector3 from, to;
    float sag;
    int count;
    std::vector<Color> colors;
    bool hasLanterns = false;
};
void AddLine(Site& site, const Line& line);

/// They glide in the wind, between two angles.
void AddGulls(Site& site, float from, float to, int count);
