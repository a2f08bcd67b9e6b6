#pragma once

#include "engine/core/Routine.hpp"

#include <cstdint>
#include <string>
#include <vector>

/// What the game needs on the device before the player goes on, and isn't there yet.
struct InitialDownload {
    struct File {
        std::string path;
        bool isStreaming = false; // a sound bank or a film
        bool isKept = false;      // stays open for the screens that come first
    };
    /// What the player has said.
    enum class SelectType { NoNeedUpdate, NotSelectUpdate, SelectUpdate };

    std::vector<File> files;
    std::int64_t assetSize = 0, masterSize = 0; // in bytes

    std::int64_t Size() const { return assetSize + masterSize; }

    static InitialDownload Measure();
    /// Asks whether to download it now, if anything is missing.
    Routine AskProc(std::shared_ptr<SelectType> answer) const;
};
