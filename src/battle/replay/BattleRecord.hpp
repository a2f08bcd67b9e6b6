#pragma once

#include "battle/peer/PeerMessages.hpp"
#include "battle/sequence/Result.hpp"
#include "rules/battle/BattleSetting.hpp"

/// A battle as it can be fought again: who met whom under which rules, and what each side decided. All else follows.
struct BattleRecord {
    struct Version {
        std::string binary; // of the app
        std::int32_t assetBundle = 0;
        std::uint32_t assetBundleHash = 0;
        std::int32_t master = 0; // of the design tables
        FIELDS(binary, assetBundle, assetBundleHash, master)
    };

    /// As players tell each other, with what their characters were worth; and what they don't tell.
    struct Team : TeamInfoMessage {
        std::vector<std::int32_t> storyCharacterIds; // those on the field come first; -1 for an ordinary character
        std::string aiDataAssetName;
        std::int32_t aiDataMarrowfallMin = 0, aiDataMarrowfallMax = 0, aiDataTimeRateToThink = 0;
        FIELDS_OF(TeamInfoMessage, storyCharacterIds, aiDataAssetName, aiDataMarrowfallMin, aiDataMarrowfallMax,
                  aiDataTimeRateToThink)
    };

    struct Stage : StageSetting {
        FIELDS(id, isReverse)
    };
    struct Condition : SWinLossCondition {
        FIELDS(conditions, survivalTime, sharpenEnemyId, sharpenHealthRatePermyriad)
    };

    struct Setting {
        Team playerTeam, enemyTeam;
        Stage stage;
        bool playerInitiative = false;
        Condition condition;
        std::int32_t timeLimit = 0, lastTurn = 0, supplyCosmo = 0, storyId = -1, eventSpecialItemId = 0;
        BattleSetting::Mode mode = BattleSetting::Mode::Story;
        std::int32_t modeParam = 0;
        FIELDS(playerTeam, enemyTeam, stage, playerInitiative, condition, timeLimit, lastTurn, supplyCosmo, storyId,
               eventSpecialItemId, mode, modeParam)
    };

    struct Command : ReservedInfo {
        FIELDS(commandType, commandArg1, commandArg2, commandArg3, commandArg4)
    };
    /// What a side decided for a turn, and how urgent that was.
    struct PhaseInput {
        std::int32_t decidedTurn = 0, commandPriority = 0;
        Command command;
        std::int32_t decidePriority = 0;
        bool judgmentGame = false;
        FIELDS(decidedTurn, commandPriority, command, decidePriority, judgmentGame)
    };

    struct Inputs {
        std::vector<PhaseInput> sequenceInputs;   // turn by turn
        std::vector<std::int32_t> judgmentScores; // mini-game by mini-game
        FIELDS(sequenceInputs, judgmentScores)
    };

    Version version;
    Setting setting;
    Inputs playerInputs, enemyInputs;
    std::int32_t result = 0; // of BattleManager::Result
    FIELDS(version, setting, playerInputs, enemyInputs, result)

    void RecordSetting(const BattleSetting& battle);
    /// Gives a battle these sides and rules. Throws when the tables no longer know the characters.
    void ApplySetting(BattleSetting& battle) const;
};
