#pragma once

#include "data/master/StoryGroup.hpp"
#include "data/records/BattleRecords.hpp"
#include "engine/format/DateTime.hpp"
#include "protocol/api/BattleKinds.hpp"
#include "protocol/api/Items.hpp"

#include <limits>

// The words of the story mode. Every battle of it is a row of `story_master`, whose id is the story master id.

using DifficultyType = Saved::DifficultyType;
using Zephyk::Api::StoryType;

/// Entries of the top screen. Smaller ids are parts of the main story, those from 60 on events.
struct StoryTopId {
    enum Id : std::int32_t { Gold = 10, Train = 50, Event = 60, Instruction = 80, RankEvent = 5000 };
};

/// Battles that the game itself knows.
struct StoryMasterId {
    enum Id : std::int32_t {
        Tutorial1 = 100,
        Instruction_01 = 1010,
        Instruction_02 = 1020,
        Instruction_03 = 1030,
        Instruction_04 = 1040,
        Instruction_05 = 1050,
        Instruction_06 = 1060,
        Instruction_07 = 1070,
        Tutorial2 = 10100400
    };
};

enum class TrainCategoryStatus { NotDisplay, NotOpen, LimitlessOpen, NormalOpen, SpecialOpen };
enum class TrainBattleStatus { NotDisplay, NotPlay, Play };

/// Of whatever may be done only so often.
inline constexpr std::int32_t NO_LIMIT = std::numeric_limits<std::int32_t>::max();

struct TrainCategoryInfoLocal {
    TrainCategoryStatus status = TrainCategoryStatus::NotDisplay;
    TimeSpan timeSpan{std::numeric_limits<std::int64_t>::min()}; // until it opens or closes; the least: never
    std::int32_t openStoneRemainTimes = 0, openItemRemainTimes = 0;
    std::int32_t openStoneTimes = 0; // today
};

struct TrainBattleInfoLocal {
    TrainBattleStatus status = TrainBattleStatus::NotDisplay;
    std::int32_t canPlayTimes = 0;
    std::int32_t recoverStoneRemainTimes = 0, recoverItemRemainTimes = 0;
    std::int32_t recoverStoneTimes = 0; // today
};

struct StoryRewardInfo {
    Zephyk::Api::UserItemWT item;
    bool isFirst = false; // for the first victory
};

/// How much of some battles is done. Each is worth five points: one for the victory, and one for each challenge flag.
struct StoryClearInfo {
    std::int32_t battleClearNum = 0, challengeClearNum = 0, battleNum = 0;

    friend StoryClearInfo operator+(const StoryClearInfo& a, const StoryClearInfo& b) {
        return {a.battleClearNum + b.battleClearNum, a.challengeClearNum + b.challengeClearNum,
                a.battleNum + b.battleNum};
    }
};

struct StoryChallengeInfo {
    std::string message;
    Zephyk::Api::UserItemWT item;
};

/// Three challenges, and D for all of them.
enum class StoryChallenge { A, B, C, D, Num };
