#pragma once

#include "engine/core/Fields.hpp"

#include <cstdint>
#include <string>

// What two clients tell each other during a battle. A field's number on the wire is its place in the list.

struct PeerMessageHeader {
    enum class TargetClass : std::uint8_t {
        PeerNetworkManager,
        BattleManager,
        JudgmentGameManager = 3,
        SequenceManager = 8
    };

    TargetClass targetClass;
    std::uint8_t messageType = 0; // up to 15; its meaning is the target's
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
