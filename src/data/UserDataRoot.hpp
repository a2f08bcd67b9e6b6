#pragma once

#include "data/texts/ShownTexts.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "protocol/api/Users.hpp"

#include <array>
#include <string>
#include <vector>

class ItemParameter;
class LocalSaveData;
class UserData;

/// What the last battle was worth in a ranking event.
struct RankEventBattleResultInfo {
    bool isSkip = false, isWin = false;
    /// What scores can read: the stage, the turns that were left, the characters who still stood, the most damage that
    /// was taken at once, and that was dealt.
    std::array<std::int32_t, 5> elements{};
    std::vector<std::int32_t> partyCharaIds;
};

/// The campaigns that are shown one after the other, and where.
struct CampaignDisplay {
    Ref<Component> component;
    RoutineHandle routine;
};

/// What screens leave behind for each other, as long as the program runs.
struct RunState {
    ShownTexts texts;
    bool isCommonAssetsReady = false;
    bool areRatedBattlesClosed = false; // one that was broken off is booked once they open
    bool isStoryClosed = false;         // or was, since the title: a refused result can be told later
    std::string storyDemoWaitsForScene; // empty when no story demo waits
    RankEventBattleResultInfo rankEventBattle;
    std::array<CampaignDisplay, 2> campaignDisplays; // by CampaignCategory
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

/// The player's mirror of what the server knows, and what this device has saved.
UserData& Player();
LocalSaveData& Saves();
