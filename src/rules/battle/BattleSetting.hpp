#pragma once

#include "data/master/RankEventGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "data/player/Online.hpp"
#include "rules/battle/TeamInfo.hpp"

/// How a battle is won, beyond beating every enemy.
struct SWinLossCondition {
    enum class Conditions { None = -1, Normal, AllKill, Survival, Sharpen };

    Conditions conditions = Conditions::Normal;
    std::int32_t survivalTime = 0;               // Survival: the turn to reach
    std::int32_t sharpenEnemyId = 0;             // Sharpen: the character to bring down
    std::int32_t sharpenHealthRatePermyriad = 0; // Sharpen: to this rate, in ten-thousandths
};

struct StageSetting {
    static constexpr std::int32_t STATGE_RANDOM_ID = 9999; // any stage

    std::int32_t id = 0;
    bool isReverse = false;
};

struct ReplayInfo {
    enum class ReplayMode { None, Record, Play, Restore };

    ReplayMode mode = ReplayMode::None;
    std::string name; // of the file
};

/// Everything that a battle is made of: who fights, where, by which rules, and what it belongs to.
struct BattleSetting {
    enum class Mode { Story, Online, Preview, Tutorial, Test, AssetProfile };
    // What `modeParam` says in a mode. In all others it is 0.
    enum ModeParamStory { StoryNormal, RankEvent_01, RankEvent_02, RankEvent_03, RankEvent_04, RankEvent_05 };
    enum ModeParamPreview { ChargeSkill_A = 1, ChargeSkill_B = 2, ChargeSkill_C = 4 }; // bits
    enum ModeParamTutorial { NewUserTutorial_1 = 1, NewUserTutorial_2, Instruction };
    using OnlineBattleType = Zephyk::Api::OnlineBattleType;
    using FriendBattleType = Mirror::FriendBattleType;

    struct Spec {
        Mode mode = Mode::Story;
        std::int32_t modeParam = 0;
        std::int32_t storyId = -1;     // in a lesson it says which
        std::int32_t introDemoId = -1; // told before and after the battle
        std::int32_t outroDemoId = -1;
        std::int32_t lastTurn = 0;    // below 0: no limit; 0: the default
        std::int32_t timeLimit = 0;   // seconds to choose a command; as above
        std::int32_t supplyCosmo = 7; // each turn; 0: the default
        bool hasIntroAction = false, hasIntroBoss = false;
        bool isNetwork = false;              // the other side plays on a device of its own
        std::int32_t eventSpecialItemId = 0; // that strengthens the player in an event; below 0: none
    };

    TeamInfo playerTeam, enemyTeam;
    StageSetting stage;
    std::shared_ptr<const story_challenge_master> challengeData;
    std::shared_ptr<const ranking_event_stages> rankEventStagesData;
    Spec spec;
    bool isPlayStartStory = false;
    bool playerInitiative = true; // the player has it on odd turns, else on even ones
    ReplayInfo replayInfo;
    OnlineBattleType onlineBattleType = OnlineBattleType::Casual;
    FriendBattleType friendBattleType = FriendBattleType::Host;
    SWinLossCondition winLossCondition;

    bool isRankEvent() const { return rankEventStagesData != nullptr; }
    bool isFriendBattle() const { return spec.mode == Mode::Online && onlineBattleType == OnlineBattleType::Friend; }
    // Of the story battle's event and of the ranking event; -1 without one
    std::int32_t GetEventGroupID() const;
    std::int32_t GetRankEventGroupID() const {
        return isRankEvent() ? rankEventStagesData->ranking_event_group_id : -1;
    }
    /// What the item of the story's event does for the player's characters, if one is used.
    std::vector<std::int32_t> GetEventBoostAbilityID() const;
};
