#pragma once

#include "shell/framework/SingletonComponent.hpp"

/// Holds what screens have loaded, until they let go of it.
class AssetHolderRoot : public SingletonComponent<AssetHolderRoot> {
public:
    /// Frees what nobody refers to any more.
    Routine UnloadAsset();

    int UnloadCount() const { return unloadCount; }

private:
    int unloadCount = 0;
};
