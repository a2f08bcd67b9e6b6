#pragma once

#include "rules/battle/BattleDefinitions.hpp"

#include <string>
#include <vector>

class BattleManager;

/// What both players' clients must agree upon: a fingerprint of the battle after each standby, action and turn. It
/// holds no times and no places, and reads the same from both sides.
class TurnDigest {
public:
    struct Line {
        std::int32_t turn;
        FlowRole flow;
        std::uint64_t state;

        friend bool operator==(const Line&, const Line&) = default;
        std::string ToString() const;
    };

    void Write(const BattleManager& battle);
    const std::vector<Line>& Lines() const { return lines; }

private:
    std::vector<Line> lines;
};
