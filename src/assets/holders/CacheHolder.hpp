#pragma once

#include "assets/holders/HolderBase.hpp"

/// Keeps bundles open from screen to screen: what lies in them is found by its name.
class CacheHolder : public HolderBase {
public:
    FIELDS()

    /// What the game can't go on without once it has left the title: pictures of characters and places.
    static const std::vector<std::string>& NeedInitialPaths() {
        static const std::vector<std::string> PATHS{"character/common", "ui/texture/places"};
        return PATHS;
    }

    /// Its pictures are ready for the first screens that the player visits.
    void AddBundle(const std::string& path, Callback onFinish) {
        StartCoroutine(AddBundleProc(path, std::move(onFinish)));
    }

private:
    Routine AddBundleProc(std::string path, Callback onFinish) {
        constexpr Seconds FIRST_VISITS{30};
        Answer open;
        Open(path, open.Hand());
        co_yield open;
        onFinish();
        co_yield FIRST_VISITS;
        ForgetPictures(path);
    }
};
