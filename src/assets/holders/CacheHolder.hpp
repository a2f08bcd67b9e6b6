#pragma once

#include "assets/holders/HolderBase.hpp"

/// Keeps bundles open from screen to screen: what lies in them is found by its name.
class CacheHolder : public HolderBase {
public:
    FIELDS()

    /// What the game can't go on without once it has left the title: pictures of characters and places, and the film
    /// of the first draw.
    static const std::vector<std::string>& NeedInitialPaths() {
        static const std::vector<std::string> PATHS{"character/common", "ui/texture/places", "gacha/production_00"};
        return PATHS;
    }

    void AddBundle(const std::string& path, Callback onFinish) { Open(path, std::move(onFinish)); }
};
