#pragma once

#include "data/SCharacterParameter.hpp"
#include "data/master/CharacterGroup.hpp"

#include <optional>

/// How far characters are on their way, for all screens that show it.
struct CharacterDetailFunction {
    /// What has been done, what it takes, and the part that is done. At the end of the way there are no numbers.
    struct Progress {
        std::string now = "-", next = "-";
        float ratio = 1;

        std::string OfNext() const { return next.empty() ? "" : "/" + next; }
        std::string Text() const { return now + OfNext(); }
    };

    /// Within the level that the experience reaches. At `maxLevel` the way ends.
    static Progress GetLevelData(std::int32_t characterId, std::int64_t exp, std::int32_t maxLevel);
    /// To the next rank; for a character that isn't owned yet, to the first one. After the last one, what is left over.
    static Progress GetShardData(std::int32_t characterId, std::int32_t shard);
    struct Shards {
        std::int32_t now, next;
    };
    /// The same as numbers, unless the way has ended.
    static std::optional<Shards> ShardsToNextRank(std::int32_t characterId, std::int32_t shard);
    /// To the next level of friendship. After the last one a new lap begins, with no points.
    static Progress GetFriendshipData(std::int32_t characterId, std::int32_t lap, std::int32_t points);

    /// What the pieces that a friend wears in the party in use add, as in battle. Nothing for strangers.
    static SCharacterParameter ClothesOf(std::int32_t characterId);
    /// A value, and what is added to it.
    static std::string WithGain(std::int32_t value, std::int32_t gain);

    /// How rare the character is, as a `WordImage` says it.
    static std::string GetRarityWord(const character_property_master& character);
};
