#pragma once

#include "battle/peer/PeerMessages.hpp"
#include "battle/sequence/Result.hpp"
#include "rules/battle/BattleSetting.hpp"

#include <optional>

/// A battle as it can be fought again: who met whom under which rules, and what each side decided. All else follows.
struct BattleRecord {
    struct Version {
        std::string binary; // of the app
        std::int32_t assetBundle = 0;
        std::uint32_t assetBundleHash = 0;
        std::int32_t master = 0; // of the design tables
        FIELDS(binary, assetBundle, assetBundleHash, master)
    };

    struct Character {
        std::int32_t _id = -1, _level = 1, _rank = 0, _storyCharacterId = -1; // -1: an ordinary character
        std::vector<BoostInfoMessage> boostSkills;
        std::vector<EquipmentInfoMessage> equipments;
        std::int32_t _miasmaType = -1;
        SkillLevels _chargeLevel = EMPTY_SKILL_LV, _passiveLevel{1, 0, 0};
        std::int32_t _teamSkillLevel = 1, _model_id = 0, _partyIndex = -1;
        CosmoType _support_skill = CosmoType::A;
        // For whoever reads the file
        std::string _character_asset_name, _model_id_name, _character_name, _card_name, _boss_status_name,
            _charge_skill_a_name, _charge_skill_b_name, _charge_skill_c_name;
        // What all its player's bonuses made of it. Without that it is worth what the tables say.
        CharacterParameterMessage parameter;
        bool isStray = false;
        FIELDS(_id, _level, _rank, _storyCharacterId, boostSkills, equipments, _miasmaType, _chargeLevel, _passiveLevel,
               _teamSkillLevel, _model_id, _partyIndex, _support_skill, _character_asset_name, _model_id_name,
               _character_name, _card_name, _boss_status_name, _charge_skill_a_name, _charge_skill_b_name,
               _charge_skill_c_name, parameter, isStray)
    };
    struct Team {
        std::vector<Character> battleCharacters, backupCharacters;
        std::string name, userName;
        std::int64_t ratingPoint = 0;
        std::int32_t ratingRank = 0, ranking = 0, randomSeed = 0, partyPower = 0, assistPhrase = 0, honor = 0;
        std::string aiDataAssetName;
        std::int32_t aiDataMarrowfallMin = 0, aiDataMarrowfallMax = 0, aiDataTimeRateToThink = 0;
        FIELDS(battleCharacters, backupCharacters, name, userName, ratingPoint, ratingRank, ranking, randomSeed,
               partyPower, assistPhrase, honor, aiDataAssetName, aiDataMarrowfallMin, aiDataMarrowfallMax,
               aiDataTimeRateToThink)
    };

    struct Stage : StageSetting {
        FIELDS(id, isReverse)
    };
    struct Condition {
        SWinLossCondition::Conditions conditions = SWinLossCondition::Conditions::Normal;
        std::int32_t SurvivalTime = 0, sharpenEnemyId = 0; // one number under two names; the second counts
        std::int32_t sharpenHealthRatePermyriad = 0;
        FIELDS(conditions, SurvivalTime, sharpenEnemyId, sharpenHealthRatePermyriad)
    };

    struct Setting {
        Team playerTeam, enemyTeam;
        Stage stage;
        bool playerInitiative = false;
        Condition condition;
        std::int32_t timeLimit = 0;
        // Some records lack them
        std::optional<std::int32_t> lastTurn, supplyCosmo, storyId, eventSpecialItemId, modeParam;
        std::optional<BattleSetting::Mode> mode;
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
