#pragma once

#include "protocol/messages/growth/MissionMessages.hpp"

#include <map>
#include <set>

namespace StandIn {

class DesignRow;
class Player;

/// What the server sees by itself. Everything else is told by the client.
struct MissionCondition {
    enum Id : std::int32_t {
        FirstDay = 2,
        BattlesWon,
        Draws,
        Level,
        Days,
        Trainings,
        SkillsImproved,
        EquipmentMade,
        EquipmentWorn,
        FriendsMade,
        Trades,
        RatedBattles
    };
};

/// How far a player is with the missions, and the points that they brought.
struct Missions {
    std::map<std::int32_t, std::int32_t> progress; // by the missions' ids
    std::set<std::int32_t> told;                   // that they are complete
    std::set<std::int32_t> received;               // their rewards
    /// Complete ones, as the tables had them then: their rewards are due, whatever is packed before they are taken.
    std::map<std::int32_t, Json> earned;
    std::int64_t points = 0;
    std::int64_t day = 0; // of the daily ones
    FIELDS(progress, told, received, earned, points, day)

    /// Those of today: the daily ones begin anew with the game's day.
    static Missions& Of(Player& player);

    std::int32_t Level() const;
    bool IsComplete(const DesignRow& mission) const;
    /// Home counts those of the ranking event apart.
    std::int32_t RewardsWaiting(bool isOfRankingEvent) const;
    /// What the player did counts for all missions that ask for it. Some only ask for a key, such as a character.
    void Count(std::int32_t conditionId, std::int32_t count, std::int64_t key);

private:
    /// Forgets all that have left the tables: their numbers may come again. Returns those whose rewards are still due.
    std::vector<DesignRow> TakeGone();
};

/// What happened in a battle, by the pages' numbers: one whose reply was lost comes again. A new login finds none.
struct UploadedPages {
    std::map<std::int32_t, std::vector<Zephyk::Api::MissionProgressBulk>> pages;

    /// As many count as the battle's result names. None stays for another battle.
    static void CountFor(Player& player, std::int32_t pageCount);
};

}
