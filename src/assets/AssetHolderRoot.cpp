#include "assets/AssetHolderRoot.hpp"

Routine AssetHolderRoot::UnloadAsset() {
    unloadCount++;
    Application::Current().GetAssets()->Sweep();
    co_yield NextFrame;
}
