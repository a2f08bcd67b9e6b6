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
    static constexpr int FINISHED_FIRST_BATTLE = 1, OPENING_MOVIE = 8, FINISHED_ALL = 1000; // states of the tutorial

    /// Of 4 steps each.
    struct SoundSettings {
        bool isSilence = false;
        int bgmVolume = 4, seVolume = 4, voiceVolume = 4, environmentalSoundVolume = 4;
    };

    int tutorialState = FINISHED_ALL;
    bool isCreateUser = false; // the player has an account
    bool isTapEffectView = true;
    bool isPowerSaving = false;
    SoundSettings sound;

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
