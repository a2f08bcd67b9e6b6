#include "assets/AssetHolderRoot.hpp"

#include "engine/Application.hpp"

Routine AssetHolderRoot::UnloadAsset() {
    unloadCount++;
    Application::Current().FreeUnusedAssets();
    co_yield NextFrame;
}
