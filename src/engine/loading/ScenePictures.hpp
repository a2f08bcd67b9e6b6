#pragma once

#include "engine/assets/Asset.hpp"

#include <string>
#include <vector>

class AssetSource;
struct Sprite;

/// The sprites that a scene file names, also by its styles and templates, with their pictures unpacked. Takes a while:
/// whoever does it on a worker builds the scene without a pause. What can't be loaded is left to the building.
std::vector<Asset<Sprite>> LoadPicturesOf(AssetSource& assets, const std::string& sceneFile);
