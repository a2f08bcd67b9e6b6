#pragma once

#include "engine/core/Callback.hpp"
#include "shell/framework/SingletonComponent.hpp"

#include <cstdint>
#include <string>

/// The player's state as the server reports it.
struct UserData {
    struct Party {
        std::int32_t activePartyIndex = 0;
    };
    Party party;
};

/// What the device keeps in files.
struct LocalSaveData {
    static constexpr int FINISHED_ALL = 1000; // of the tutorial

    int tutorialState = FINISHED_ALL;
    bool isTapEffectView = true;

    /// The callback runs once everything is written.
    void Save(Callback done) const;
};

/// What screens leave behind for each other, as long as the program runs.
struct RunState {
    bool isCommonAssetsReady = false;
    std::string storyDemoWaitsForScene; // empty when no story demo waits
};

/// Holds the data of the player who plays now.
class UserDataRoot : public SingletonComponent<UserDataRoot> {
public:
    UserData userData;
    LocalSaveData localSaveData;
    RunState runState;
};
