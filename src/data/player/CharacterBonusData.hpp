#pragma once

#include "protocol/messages/growth/CharacterMessages.hpp"

#include <map>

namespace Mirror {

/// The bonuses that the ranks of the player's characters give to all of them.
class CharacterBonusData {
public:
    struct Data {
        std::int32_t group = 0, id = 0;           // the group is the category
        std::int32_t now = 0, max = 0;            // the category's rank, and the one from which the bonus counts
        std::int32_t status = 0, statusValue = 0; // what it raises, and by how much
        bool isNew = false, isClear = false;
    };

    // Both take the ranks of the categories, and return how many bonuses count now: 0 when the missions needn't hear
    // of it.

    /// Reads the bonuses from the design tables.
    std::int32_t Initialize(const Zephyk::Api::GetRankBonusResponse& response);
    /// Categories that the response lacks stay as they are.
    std::int32_t Update(const Zephyk::Api::GetRankBonusResponse& response);

    /// The player has seen the category's new bonuses.
    void RemoveNewFlg(std::int32_t category);

    /// By category. Those without bonuses are not in it.
    const std::map<std::int32_t, std::vector<Data>>& BonusMap() const { return bonus_map; }

private:
    std::map<std::int32_t, std::vector<Data>> bonus_map;
};

}
