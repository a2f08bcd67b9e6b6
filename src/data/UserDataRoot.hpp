#pragma once

#include "shell/framework/SingletonComponent.hpp"

#include <cstdint>
#include <string>

class LocalSaveData;

/// The player's state as the server reports it.
struct UserData {
    struct Party {
        std::int32_t activePartyIndex = 0;
    };
    /// The progress of the tutorial.
    struct TutorialData {
        static constexpr int FINISHED_FIRST_BATTLE = 1, OPENING_MOVIE = 8, FINISHED_ALL = 1000;
        int state = FINISHED_ALL;
    };
    Party party;
    TutorialData tutorial;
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
    Ref<LocalSaveData> localSaveData;
    RunState runState;
    FIELDS(localSaveData)
};
