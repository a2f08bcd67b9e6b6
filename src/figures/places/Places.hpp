#pragma once

#include "figures/places/Sky.hpp"

/// All that makes up a place. Each part goes into a mesh of its own.
struct Place {
    using Build = void (*)(Site& site);

    Build ground; // and all that stands on it
    Build distance = AddHills;
    Build air = AddClouds;  // blended
    Build lights = AddDust; // sparks
    std::vector<Lamp> lamps{};
};

// A file each
Place Meadow();
Place Harbour();
Place IdleMill();
Place Summit();
Place ThreshingFloor();
Place Yard();
Place Vane();
Place Pier();
Place Bakery();

/// By its name in a sheet. Throws when there is none.
Place FindPlace(const std::string& name);

/// The names of all meshes that a stage consists of, itself first.
std::vector<std::string> PartsOfStage(const std::string& stage);

/// One part of the place that a sheet names: "", "distance", "air" or "lights". Nothing for others.
std::shared_ptr<const SpaceMesh> MakeStage(const StageLook& look, const std::string& part);
