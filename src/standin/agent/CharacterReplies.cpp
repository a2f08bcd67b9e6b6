#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Rewards.hpp"

#include <algorithm>
#include <bit>
#include <map>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

DesignRow DesignOf(const CharacterInfo& character) {
    return FindDesign("CharacterGroup", "character_property_master", "character_id", character.characterId);
}

/// All that the character can reach, from the first on.
std::vector<DesignRow> ClassesOf(const CharacterInfo& character) {
    const DesignRow spec =
        FindDesign("CharacterGroup", "character_spec_master_novir", "character_id", character.characterId);
    return FindDesign("BoostGroup", "boost_class_up_master", "boost_class_up_master_id",
                      spec["boost_class_up_master_id"])
        .Table("table");
}

/// That of the class that the character has reached.
std::int64_t HighestLevel(const CharacterInfo& character) {
    return ClassesOf(character).at(character.boostList.size() - 1)["boost_status1_param"];
}

}

Characters::Characters() {
    for (std::int16_t characterId = 1; characterId <= 6; characterId++)
        Add(characterId);
}

std::vector<std::int16_t> Characters::Cast() {
    std::vector<std::int16_t> cast;
    for (const DesignRow& design : DesignTable("CharacterGroup", "character_property_master"))
        if (design["character_release_flag"] != 0)
            cast.push_back(std::int16_t(design["character_id"]));
    return cast;
}

std::int16_t Characters::OfCast(std::int32_t place) {
    const std::vector<std::int16_t> cast = Cast();
    return cast.at(std::size_t(place) % cast.size());
}

bool Characters::IsKnown(std::int32_t characterId) {
    return TryFindDesign("CharacterGroup", "character_property_master", "character_id", characterId).has_value();
}

void Characters::Add(std::int16_t characterId) {
    CharacterInfo info;
    info.characterId = characterId;
    info.charaLevel = 1;
    info.boostList = {{.boostBoardId = 1}};
    info.friendshipLapNum = 1;
    info.createTime = 1'530'000'000'000; // when the game began
    owned.push_back(info);

    const DesignRow design = FindDesign("CharacterGroup", "character_spec_master_novir", "character_id", characterId);
    const auto id = [&design](const char* column) { return static_cast<std::int32_t>(design[column]); };
    skills.push_back({.characterId = characterId,
                      .chargeSkillAId = id("charge_skill_a_id"),
                      .chargeSkillALevel = 1,
                      .chargeSkillBId = id("charge_skill_b_id"),
                      .chargeSkillBLevel = 1,
                      .chargeSkillCId = id("charge_skill_c_id"),
                      .chargeSkillCLevel = 1,
                      .passiveSkillId1 = id("passive_skill_id1"),
                      .passiveSkillLevel1 = 1,
                      .passiveSkillId2 = id("passive_skill_id2"),
                      .passiveSkillId3 = id("passive_skill_id3"),
                      .teamSkillId = id("team_skill_id"),
                      .teamSkillLevel = 1});
}

void Characters::AddExperience(CharacterInfo& character, std::int64_t gain) {
    const std::int64_t rarity = DesignOf(character)["character_rarity"], highest = HighestLevel(character);
    const std::int64_t wanted = character.charaExp + gain;
    for (const DesignRow& step : DesignTable("CommonGroup", "exp_master")) {
        if (step["rarity"] != rarity || step["exp_num"] > wanted || step["chara_level"] > highest)
            continue;
        character.charaLevel = std::max(character.charaLevel, static_cast<std::int32_t>(step["chara_level"]));
        character.charaExp = step["chara_level"] == highest ? step["exp_num"] : wanted;
    }
}

CharacterInfo& Characters::Find(std::int32_t characterId) {
    const auto found = std::ranges::find(owned, characterId, &CharacterInfo::characterId);
    if (found == owned.end())
        throw Refusal{StatusCode::ERROR_USER_CHARACTER_NOTFOUND};
    return *found;
}

CharacterSkillInfo& Characters::FindSkills(std::int32_t characterId) {
    return skills[static_cast<std::size_t>(&Find(characterId) - owned.data())];
}

namespace {

/// What one piece of the material brings the character.
std::int64_t ExperienceFrom(std::int32_t materialId, const CharacterInfo& character) {
    const DesignRow material = FindDesign("ItemGroup", "item_charaexp_material", "item_id", materialId);
    const DesignRow attribute = FindDesign("CharacterGroup", "character_attribute_master", "attribute_id",
                                           DesignOf(character)["character_attribute_id"]);
    const bool fits = material["fit_attribute_group_id"] == attribute["attribute_group_id"];
    return material[fits ? "fit_attribute_exp" : "baseline_exp"];
}

IncreaseCharaexpResponse Train(Player& player, const IncreaseCharaexpRequest& request) {
    CharacterInfo& character = player.Get<Characters>().Find(request.characterId);
    if (character.charaLevel >= HighestLevel(character))
        throw Refusal{StatusCode::ERROR_CHARACTER_LEVEL_MAX};
    Items items = player.Get<Items>(); // changed only once nothing can be refused any more
    IncreaseCharaexpResponse reply;
    std::int64_t gain = 0;
    for (const UserItem& used : request.consumingCharaexpMaterials) {
        reply.currentCharaexpMaterials.push_back({used.itemId, items.Take(ItemCategory::EXP, used)});
        gain += used.itemNum * ExperienceFrom(used.itemId, character);
    }
    reply.experienceInfo = {.id = character.characterId, .experience = character.charaExp, .experienceBase = gain};
    player.Get<Items>() = items;
    Characters::AddExperience(character, gain);
    reply.experienceInfo.experienceReal = character.charaExp - reply.experienceInfo.experience;
    Missions::Of(player).Count(MissionCondition::Trainings, 1, -1);
    return reply;
}

}

std::int32_t RankOf(Player& player, const CharacterInfo& character) {
    if (!Characters::IsKnown(character.characterId))
        return 0;
    const std::int64_t rarity = DesignOf(character)["character_rarity"];
    const std::int32_t shards = player.Get<Items>().counts[{ItemCategory::SHARD, character.characterId}];
    std::int64_t rank = 0;
    for (const DesignRow& row : DesignTable("CommonGroup", "shard_master"))
        if (row["rarity"] == rarity && row["shard_num"] <= shards)
            rank = std::max(rank, row["chara_rank"]);
    return std::int32_t(rank);
}

namespace {

/// The second and third passive skill come with ranks.
void OpenPassiveSkills(Player& player) {
    for (const CharacterInfo& character : player.Get<Characters>().owned) {
        CharacterSkillInfo& skills = player.Get<Characters>().FindSkills(character.characterId);
        const std::int32_t rank = RankOf(player, character);
        if (rank >= DesignSetting("chararank_unlock_pskill2"))
            skills.passiveSkillLevel2 = std::max<std::int16_t>(skills.passiveSkillLevel2, 1);
        if (rank >= DesignSetting("chararank_unlock_pskill3"))
            skills.passiveSkillLevel3 = std::max<std::int16_t>(skills.passiveSkillLevel3, 1);
    }
}

constexpr int MATERIALS = 4; // that growth costs at most

/// What the level costs. Refuses when the skill has no such level.
std::vector<Item> PriceOf(std::int32_t skillId, std::int16_t level) {
    const std::int64_t table =
        FindDesign("CharacterGroup", "character_skill_spec_master", "skill_id", skillId)["skill_level_table_id"];
    for (const DesignRow& step : DesignTable("CharacterGroup", "character_skill_improve_item"))
        if (step["character_skill_level_table_id"] == table && step["skill_level"] == level)
            return ItemsIn(step, "material_item_{1}{0}", MATERIALS);
    throw Refusal{StatusCode::ERROR_ARTS_LEVEL_NOTHING};
}

UpgradeSkillLevelResponse UpgradeSkill(Player& player, const UpgradeSkillLevelRequest& request) {
    OpenPassiveSkills(player);
    CharacterSkillInfo& skills = player.Get<Characters>().FindSkills(request.characterId);
    const std::pair<std::int32_t, std::int16_t&> all[]{
        {skills.chargeSkillAId, skills.chargeSkillALevel},   {skills.chargeSkillBId, skills.chargeSkillBLevel},
        {skills.chargeSkillCId, skills.chargeSkillCLevel},   {skills.passiveSkillId1, skills.passiveSkillLevel1},
        {skills.passiveSkillId2, skills.passiveSkillLevel2}, {skills.passiveSkillId3, skills.passiveSkillLevel3},
        {skills.teamSkillId, skills.teamSkillLevel}};
    for (const auto& [id, level] : all)
        if (id == request.skillId) {
            UpgradeSkillLevelResponse reply;
            reply.items = PayAll(player, PriceOf(id, std::int16_t(level + 1)));
            level++;
            Missions::Of(player).Count(MissionCondition::SkillsImproved, 1, -1);
            return reply;
        }
    throw Refusal{StatusCode::ERROR_ARTS_NOT_HAVE};
}

constexpr std::int32_t CORE = 0; // the panel that leads to the next class

bool IsOpen(std::int64_t panels, std::int64_t panel) {
    return ((panels >> panel) & 1) != 0;
}

/// Each hangs on a panel that is open, or that opens with it. Some need no other.
void CheckLinks(const CharacterBoostInfo& board, std::vector<std::int32_t> panels) {
    constexpr int WAYS = 6;
    std::int64_t open = board.boostFlag;
    const std::vector<DesignRow> design =
        FindDesign("BoostGroup", "boost_panel_master", "boost_panel_master_id", board.boostBoardId).Table("table");
    const auto isLinked = [&](std::int32_t id) {
        const auto panel = std::ranges::find_if(design, [id](const DesignRow& row) { return row["boost_id"] == id; });
        if (panel == design.end())
            return false;
        std::vector<std::int64_t> links;
        for (int way = 1; way <= WAYS; way++)
            if (const std::int64_t link = (*panel)["boost_unlock_condition" + std::to_string(way)]; link >= 0)
                links.push_back(link);
        return links.empty() || std::ranges::any_of(links, [open](std::int64_t link) { return IsOpen(open, link); });
    };
    while (!panels.empty()) {
        const auto next = std::ranges::find_if(panels, isLinked);
        if (next == panels.end())
            throw Refusal{StatusCode::ERROR_UNLOCKCONDITION_LOCKED};
        open |= std::int64_t(1) << *next;
        panels.erase(next);
    }
}

/// What the design tables charge for the panels. They are open then.
template <class Reply>
Reply PayPanels(Player& player, std::int32_t characterId, std::int32_t classId,
                const std::vector<std::int32_t>& panels) {
    const std::int64_t design = FindDesign("CharacterGroup", "character_spec_master_novir", "character_id",
                                           characterId)["boost_param_master_id"];
    std::int64_t& open =
        player.Get<Characters>().Find(characterId).boostList.at(static_cast<std::size_t>(classId - 1)).boostFlag;
    std::int64_t opened = open;
    std::vector<Item> prices;
    for (const DesignRow& row :
         FindDesign("BoostGroup", "boost_param_master", "boost_param_master_id", design).Table("table")) {
        if (row["character_class_id"] != classId || std::ranges::count(panels, row["boost_id"]) == 0)
            continue;
        if (IsOpen(open, row["boost_id"]))
            throw Refusal{StatusCode::ERROR_BOOSTPANEL_HAS_UNLOCKED};
        opened |= std::int64_t(1) << row["boost_id"];
        prices.push_back({ItemCategory::ZENY, 0, std::int32_t(row["boost_cost_zeny"])});
        prices.push_back({ItemCategory::VZ_Point, 0, std::int32_t(row["boost_cost_vzpt"])});
        std::ranges::copy(ItemsIn(row, "boost_cost_material{0}_{1}", MATERIALS), std::back_inserter(prices));
    }
    Reply reply;
    reply.items = PayAll(player, prices);
    std::erase_if(reply.items, [](const UserItemWT& left) { return left.itemType != ItemCategory::GENERIC_MATERIAL; });
    open = opened;
    reply.currentZeny = player.Get<Items>().zeny;
    reply.currentVzpt = player.Get<Items>().vzpt;
    return reply;
}

UnlockBoostPanelResponse UnlockPanels(Player& player, const UnlockBoostPanelRequest& request) {
    const CharacterInfo& character = player.Get<Characters>().Find(request.characterId);
    if (request.classId < 1 || std::size_t(request.classId) > character.boostList.size())
        throw Refusal{StatusCode::ERROR_BOOSTBOAD_LOCKED};
    if (std::ranges::count(request.panelIdList, CORE) > 0)
        throw Refusal{StatusCode::ERROR_CANNOT_BOOST_CORE};
    CheckLinks(character.boostList[std::size_t(request.classId - 1)], request.panelIdList);
    return PayPanels<UnlockBoostPanelResponse>(player, request.characterId, request.classId, request.panelIdList);
}

/// For what is above the last rank there are medals, as many as the player can hold.
ExchangeShardsResponse ExchangeShards(Player& player, const ExchangeShardsRequest& request) {
    constexpr std::int32_t LAST_RANK = 15, MEDAL = 1;
    constexpr std::size_t MOST = 12;
    if (request.characterIds.size() > MOST)
        throw Refusal{StatusCode::ERROR_OVER_CHARACTER_SIZE};
    ExchangeShardsResponse reply;
    for (const std::int32_t id : request.characterIds) {
        const std::int64_t rarity = DesignOf(player.Get<Characters>().Find(id))["character_rarity"];
        std::int32_t& shards = player.Get<Items>().counts[{ItemCategory::SHARD, id}];
        for (const DesignRow& row : DesignTable("CommonGroup", "shard_master")) {
            if (row["rarity"] != rarity || row["chara_rank"] != LAST_RANK)
                continue;
            const auto surplus =
                std::int32_t(std::min(shards - row["shard_num"], RoomFor(player, {ItemCategory::EXCHANGE, MEDAL, 0})));
            if (surplus <= 0)
                continue;
            shards -= surplus;
            Give(player, {ItemCategory::EXCHANGE, MEDAL, surplus});
            reply.exchangeResults.push_back({std::int16_t(id), surplus, surplus});
        }
    }
    return reply;
}

/// The class that the request names must be the next one. The present one says what it asks for.
UnlockBoostBoardResponse UnlockClass(Player& player, const UnlockBoostBoardRequest& request) {
    CharacterInfo& character = player.Get<Characters>().Find(request.characterId);
    const std::vector<DesignRow> classes = ClassesOf(character);
    const std::size_t reached = character.boostList.size();
    if (request.boardId <= std::int32_t(reached))
        throw Refusal{StatusCode::ERROR_BOOSTBOAD_UNLOCKED};
    if (request.boardId > std::int32_t(reached) + 1 || reached == classes.size())
        throw Refusal{StatusCode::ERROR_BOOSTBOAD_LOCKED};
    const DesignRow present = classes[reached - 1];
    if (std::popcount(std::uint64_t(character.boostList.back().boostFlag)) < present["base_unlock_condition"])
        throw Refusal{StatusCode::ERROR_NOT_ENOUGH_BOOSTED_PANEL};
    if (character.charaLevel < present["base_unlock_level"])
        throw Refusal{StatusCode::ERROR_UNLOCKCONDITION_LOCKED};
    if (RankOf(player, character) < present["base_unlock_rank"])
        throw Refusal{StatusCode::ERROR_NOT_ENOUGH_CHARA_RANK};
    auto reply = PayPanels<UnlockBoostBoardResponse>(player, request.characterId, std::int32_t(reached), {CORE});
    character.boostList.push_back(
        {.boostBoardId = static_cast<std::uint8_t>(classes[reached]["boost_panel_master_id"])});
    return reply;
}

/// A group is as high as its characters' ranks together.
GetRankBonusResponse RankGroups(Player& player, const GetRankBonusRequest&) {
    constexpr std::int32_t FIRST = 50, LAST = 59;
    std::map<std::int32_t, std::int32_t> ranks;
    for (std::int32_t group = FIRST; group <= LAST; group++)
        ranks[group] = 0;
    for (const CharacterInfo& character : player.Get<Characters>().owned)
        if (Characters::IsKnown(character.characterId))
            if (const auto group = ranks.find(std::int32_t(DesignOf(character)["character_scene1_id"]));
                group != ranks.end())
                group->second += RankOf(player, character);
    GetRankBonusResponse reply;
    for (const auto& [group, rank] : ranks)
        reply.charaRankBonuses.push_back({group, rank});
    return reply;
}

}

void AddCharacterReplies(Replies& replies) {
    constexpr std::size_t CHARACTERS_IN_PAGE = 10; // fewer than skills: no client may count on equal pages
    replies.On(Train);
    replies.On(UpgradeSkill);
    replies.On([](Player& player, const GetUserCharacterRequest& request) {
        return PageOf(player.Get<Characters>().owned, request.page, &GetUserCharacterResponse::items,
                      CHARACTERS_IN_PAGE);
    });
    replies.On([](Player& player, const GetUserCharacterSkillRequest& request) {
        OpenPassiveSkills(player);
        return PageOf(player.Get<Characters>().skills, request.page, &GetUserCharacterSkillResponse::items);
    });
    replies.On(UnlockPanels);
    replies.On(UnlockClass);
    replies.On(RankGroups);
    replies.On(ExchangeShards);
}

}
