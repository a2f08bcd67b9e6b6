#pragma once

#include "protocol/api/Users.hpp"
#include "shell/framework/SingletonComponent.hpp"

#include <string>

class ItemParameter;
class LocalSaveData;
class UserData;

/// What screens leave behind for each other, as long as the program runs.
struct RunState {
    bool isCommonAssetsReady = false;
    std::string storyDemoWaitsForScene; // empty when no story demo waits
};

/// Holds the data of the player who plays now.
class UserDataRoot : public SingletonComponent<UserDataRoot> {
public:
    Ref<UserData> userData;
    Ref<LocalSaveData> localSaveData;
    Ref<ItemParameter> itemParameter;
    Zephyk::Api::SessionInfo sessionInfo; // of the battle that began last
    RunState runState;
    FIELDS(userData, localSaveData, itemParameter)
};
