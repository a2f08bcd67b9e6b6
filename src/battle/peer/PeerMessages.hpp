#pragma once

#include "engine/math/Fields.hpp"

#include <cstdint>
#include <string>
#include <vector>

// What two clients tell each other during a battle. A field's number on the wire is its place in the list.

struct PeerMessageHeader {
    enum class TargetClass : std::uint8_t {
        PeerNetworkManager,
        BattleManager,
        JudgmentGameManager = 3,
        MatchingManager,
        LoadSyncManager,
        Sync6_3Manager,
        SequenceManager = 8
    };

    TargetClass targetClass;
    std::uint8_t messageType = 0; // up to 15; its meaning is the target's
    bool operator==(const PeerMessageHeader&) const = default;
};

struct PeerMessage {
    PeerMessageHeader header;
    std::string body;
};

/// A phase at which both clients wait for each other.
struct FlowSyncMessage {
    std::int32_t flow = 0, turn = 0;
    std::int32_t transitions = 0;                   // phases entered so far
    std::int32_t playerHealth = 0, enemyHealth = 0; // of the active characters, as the sender sees the sides
    std::int32_t unused = 0;
    FIELDS(flow, turn, transitions, playerHealth, enemyHealth, unused)
};

struct CommandReserveMessage {
    std::int32_t type = 0, arg1 = 0, arg2 = 0, arg3 = 0, arg4 = 0;
    FIELDS(type, arg1, arg2, arg3, arg4)
};

/// What the sender's side does in a turn, and when.
struct CommandMessage {
    std::int32_t turn = 0, priority = 0;
    CommandReserveMessage command;
    std::int32_t decidePriority = 0;
    bool judgmentGame = false;
    FIELDS(turn, priority, command, decidePriority, judgmentGame)
};

struct JudgmentGameMessage {
    std::int32_t value = 0, turn = 0;
    float time = 0;
    FIELDS(value, turn, time)
};

struct JudgmentGameResponseMessage {
    std::int32_t turn = 0;
    FIELDS(turn)
};

struct BoostInfoMessage {
    std::int32_t boardId = 0;
    std::uint64_t releaseFlags = 0;
    FIELDS(boardId, releaseFlags)
};

struct EquipmentAbilityInfoMessage {
    std::int32_t abilityId = 0;
    std::int32_t effectParam1 = 0, effectParam2 = 0, effectParam3 = 0, effectParam4 = 0, effectParam5 = 0;
    FIELDS(abilityId, effectParam1, effectParam2, effectParam3, effectParam4, effectParam5)
};

struct EquipmentInfoMessage {
    std::int32_t equipmentId = 0;
    EquipmentAbilityInfoMessage ability1, ability2, ability3;
    FIELDS(equipmentId, ability1, ability2, ability3)
};

/// What a character is worth, as its player's client has computed it.
struct CharacterParameterMessage {
    std::int32_t health = 0, physical_atk = 0, force_atk = 0, physical_def = 0, force_def = 0, luck = 0, dodge = 0;
    std::int32_t total_power = 0, level_max = 0, attribute = 0;
    std::vector<std::int32_t> chargeLevel, passiveLevel;
    std::int32_t teamSkillLevel = 0;
    FIELDS(health, physical_atk, force_atk, physical_def, force_def, luck, dodge, total_power, level_max, attribute,
           chargeLevel, passiveLevel, teamSkillLevel)
};

struct CharacterMasterMessage {
    std::int32_t id = 0, level = 0, rank = 0;
    CharacterParameterMessage parameter;
    std::int32_t supportSkill = 0;
    std::vector<BoostInfoMessage> boostSkills;
    std::vector<EquipmentInfoMessage> equipments;
    FIELDS(id, level, rank, parameter, supportSkill, boostSkills, equipments)
};

/// The side with which a player enters an online battle.
struct TeamInfoMessage {
    std::int32_t randomSeed = 0;
    std::int64_t ratingPoint = 0;
    std::int32_t ratingRank = 0, partyPower = 0, assistPhrase = 0, ranking = 0;
    std::vector<CharacterMasterMessage> battleCharacters, backupCharacters;
    std::string name, userName;
    std::int32_t honor = 0;
    FIELDS(randomSeed, ratingPoint, ratingRank, partyPower, assistPhrase, ranking, battleCharacters, backupCharacters,
           name, userName, honor)
};
