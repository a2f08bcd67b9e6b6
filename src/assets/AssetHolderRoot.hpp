#pragma once

#include "shell/framework/SingletonComponent.hpp"

/// Holds what screens have loaded, until they let go of it.
class AssetHolderRoot : public SingletonComponent<AssetHolderRoot> {
public:
    /// Where the downloaded file of a cue sheet lies.
    static std::string GetDownloadingStreamingPath(const std::string& name) { return "downloads/sound/" + name; }

    /// Frees what nobody refers to any more.
    Routine UnloadAsset();

    int UnloadCount() const { return unloadCount; }

private:
    int unloadCount = 0;
};
