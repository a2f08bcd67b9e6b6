#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"

#include <cstdint>
#include <string>

/// Asks the player whether to download all of the game's data ahead.
class AssetDownloadFlow {
public:
    /// Measures, asks, and runs one of the callbacks. When nothing is missing it says so, but not in the tutorial.
    static Routine AllAssetBundleLoadCheck(Callback onFinishNo, Callback onFinishYes, bool isTutorial);

    /// As the player reads it, such as "12 MB". Never nothing.
    static std::string GetSizeFormatText(std::int64_t bytes);
};
