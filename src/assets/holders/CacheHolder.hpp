#pragma once

#include "assets/holders/HolderBase.hpp"

/// Keeps bundles open from screen to screen: what lies in them is found by its name.
class CacheHolder : public HolderBase {
public:
    enum class AssetTags { BattleCharaData, CharacterCmn };
    FIELDS()

    /// Bundles that the game can't go on without once it has left the title.
    static const std::vector<std::string>& NeedInitialPaths() {
        static const std::vector<std::string> PATHS{"character/common"};
        return PATHS;
    }

    /// Only the characters' common one.
    void AddBundle([[maybe_unused]] AssetTags tag, Callback onFinish) {
        Open(NeedInitialPaths().front(), std::move(onFinish));
    }
    void AddCacheBundleList(const std::string& bundleName) { Open(bundleName, {}); }
    void RemoveCacheBundleList(const std::string& bundleName) { Close(bundleName); }
};
