#pragma once

#include "figures/places/Site.hpp"

// What is far away, and what floats in the air.

void AddSky(Site& site);

/// A silhouette all round, paler at its foot.
struct Ridge {
    float radius, low, high;
    Color color;
    float waves, seed; // how many there are, and which
    float rough = 0.1f, foot = -2;
};
void AddRidges(Site& site, const std::vector<Ridge>& ridges);
/// Three layers of hills, as most places have them.
void AddHills(Site& site);
/// One low line across the water.
void AddShore(Site& site);

/// For what is blended: it goes round the stage, so many radians a second.
std::size_t AddAirCorner(Site& site, Vector3 at, Color color, float drift = 0);
/// As many as the sheet says, and a bank at the horizon.
void AddClouds(Site& site);
void AddClouds(Site& site, float lowest, float highest); // that bank
/// Puffs that rise and grow, until each has taken the place of the next.
struct Steam {
    Vector3 from, rise; // to the next puff
    float size, growth;
};
void AddSteam(Site& site, const Steam& steam);

/// It shines, and faces the camera: see the shader "Spark".
struct Spark {
    enum Shape : std::uint8_t { Long = 1, Round, Soft };

    Vector3 at;
    float radius;
    Color color;
    Shape shape = Soft;
    Vector3 along{};
    float fall = 0, stray = 0; // metres a second; metres, 1 at most
};
void AddSpark(Site& site, const Spark& spark);

/// Sparks that float about, but not right before the camera.
struct Drift {
    int count;
    float small, large;
    Color color;
    Spark::Shape shape = Spark::Soft;
    float high = 4.2f;
    float fall = 0, stray = 0.4f;
};
void AddDrift(Site& site, const Drift& drift);
/// Some dust in the sun, as in most places.
void AddDust(Site& site);
