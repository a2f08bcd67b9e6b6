#pragma once

#include "protocol/api/Characters.hpp"

namespace StandIn {

class Player;

/// The characters that a player owns, each with its skills in the same place of the other list. A new player has the
/// first six.
struct Characters {
    std::vector<Zephyk::Api::CharacterInfo> owned;
    std::vector<Zephyk::Api::CharacterSkillInfo> skills;
    FIELDS(owned, skills)

    Characters();

    /// All that players can own.
    static std::vector<std::int16_t> Cast();
    /// By its place there, from 0 on. Behind the last comes the first again.
    static std::int16_t OfCast(std::int32_t place);
    /// Not who has left the design tables since he joined.
    static bool IsKnown(std::int32_t characterId);

    void Add(std::int16_t characterId);
    /// The level follows. Both end where the class of the character does.
    static void AddExperience(Zephyk::Api::CharacterInfo& character, std::int64_t gain);

    // Refuse when the player doesn't own it.
    Zephyk::Api::CharacterInfo& Find(std::int32_t characterId);
    Zephyk::Api::CharacterSkillInfo& FindSkills(std::int32_t characterId);
};

/// Each of its shards brings a character nearer to the next one.
std::int32_t RankOf(Player& player, const Zephyk::Api::CharacterInfo& character);

}
