#include "scenes/characters/CharacterDetailFunction.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/Inks.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

CharacterDetailFunction::Progress Of(std::int64_t now, std::int64_t next) {
    return {Utility::NumberText(now), Utility::NumberText(next), now <= 0 ? 0 : float(now) / float(next)};
}

}

CharacterDetailFunction::Progress CharacterDetailFunction::GetLevelData(std::int32_t characterId, std::int64_t exp,
                                                                        std::int32_t maxLevel) {
    const auto level = CharacterParameterGenerator::GetExpMaster(characterId, exp);
    const auto next = CharacterParameterGenerator::GetExpMaster(characterId, exp, true);
    if (!level || !next || level->chara_level >= maxLevel)
        return {};
    return Of(exp - level->exp_num, std::int64_t(next->exp_num) - level->exp_num);
}

CharacterDetailFunction::Progress CharacterDetailFunction::GetShardData(std::int32_t characterId, std::int32_t shard) {
    if (const std::optional<Shards> shards = ShardsToNextRank(characterId, shard))
        return Of(shards->now, shards->next);
    const auto last = CharacterParameterGenerator::GetShardMaster(characterId, shard);
    return last ? Progress{Utility::NumberText(shard - last->shard_num), ""} : Progress();
}

std::optional<CharacterDetailFunction::Shards> CharacterDetailFunction::ShardsToNextRank(std::int32_t characterId,
                                                                                         std::int32_t shard) {
    const auto rank = CharacterParameterGenerator::GetShardMaster(characterId, shard);
    const auto next = CharacterParameterGenerator::GetShardMaster(characterId, shard, true);
    if (!rank || !next)
        return {};
    return shard < rank->shard_num ? Shards{shard, rank->shard_num}
                                   : Shards{shard - rank->shard_num, next->shard_num - rank->shard_num};
}

CharacterDetailFunction::Progress CharacterDetailFunction::GetFriendshipData(std::int32_t characterId, std::int32_t lap,
                                                                             std::int32_t points) {
    const auto level = CharacterParameterGenerator::GetFriendshipPointData(characterId, lap, points, false);
    const auto next = CharacterParameterGenerator::GetFriendshipPointData(characterId, lap, points, true);
    if (!level || !next || next->friendship_point <= points)
        return {};
    return Of(points - level->friendship_point, next->friendship_point - level->friendship_point);
}

SCharacterParameter CharacterDetailFunction::ClothesOf(std::int32_t characterId) {
    const UserData& player = Player();
    if (!player.unit.GetUnit(characterId))
        return {};
    const SCharacterParameter bare = CharacterParameterGenerator::Parameter(characterId);
    SCharacterParameter clothes = CharacterParameterGenerator::Parameter(characterId, player.party.activePartyIndex);
    clothes.ModifyBasicStatus(bare, std::minus<>());
    clothes.total_power -= bare.total_power;
    return clothes;
}

std::string CharacterDetailFunction::WithGain(std::int32_t value, std::int32_t gain) {
    const std::string text = Utility::NumberText(value);
    return gain > 0 ? text + " " + Highlighted("+" + Utility::NumberText(gain)) : text;
}

std::string CharacterDetailFunction::GetRarityWord(const character_property_master& character) {
    constexpr std::array WORDS{"charaInfo_txtRaritySymbol_EXTREAM", "charaInfo_txtRaritySymbol_HERO",
                               "charaInfo_txtRaritySymbol_SPARKING"}; // from the most frequent on
    return WORDS[std::min(std::size_t(character.character_gasha_category), WORDS.size() - 1)];
}
