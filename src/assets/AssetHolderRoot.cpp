#include "assets/AssetHolderRoot.hpp"

Routine AssetHolderRoot::UnloadAsset() {
    unloadCount++;
    co_yield NextFrame;
}
