#pragma once

#include "assets/CommonHolder.hpp"
#include "engine/Application.hpp"
#include "engine/assets/AssetSource.hpp"
#include "shell/framework/SingletonComponent.hpp"

/// Holds what screens have loaded, until they let go of it.
class AssetHolderRoot : public SingletonComponent<AssetHolderRoot> {
public:
    Ref<CommonHolder> commonHolder;
    FIELDS(commonHolder)

    /// Where the downloaded file of a cue sheet lies.
    static std::string GetDownloadingStreamingPath(const std::string& name) { return "downloads/sound/" + name; }

    /// Frees what nobody refers to any more.
    Routine UnloadAsset();

    /// All assets come with the game so far: what can be loaded again is in memory.
    void AssetBundleCacingClear() { Application::Current().GetAssets()->Sweep(); }

    int UnloadCount() const { return unloadCount; }

private:
    int unloadCount = 0;
};
