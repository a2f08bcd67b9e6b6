#pragma once

#include "engine/Application.hpp"
#include "engine/assets/AssetSource.hpp"

/// The sheets, clips and motions from which characters and stages are drawn and modelled. They come with the bundle
/// "character/looks", so that apps show who is newer than they are; until it is open these are the app's own. For any
/// thread.
inline std::shared_ptr<const Content> Looks() {
    return Application::Current().GetAssets()->NewestWith("characters/");
}
