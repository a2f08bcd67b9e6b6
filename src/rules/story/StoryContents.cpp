#include "rules/story/StoryFunction.hpp"

#include "data/CharacterDefinitions.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/master/FindRow.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryRows.hpp"

#include <algorithm>

namespace {

/// What a party has to be. Any other number asks for nothing.
enum class Sortie { MinLevel, OfGroup, OfScene, OfAttribute, None, OfClass, MinMembers, MaxLevel };

std::shared_ptr<const story_master> Expect(std::int32_t storyMasterId) {
    return ExpectRow<story_master>(storyMasterId, "想定外のstory_master_id:{0}");
}

/// The characters of a party who take the field, those that there are.
StoryFunction::Rows<story_character_master> Fighters(std::int32_t storyPartyId, bool ascendingOrder) {
    StoryFunction::Rows<story_character_master> fighters;
    if (const auto party = story_party::GetData(storyPartyId))
        for (const std::int32_t id : {party->story_party_story_character1_id, party->story_party_story_character2_id,
                                      party->story_party_story_character3_id})
            if (auto row = story_character_master::GetData(id))
                fighters.push_back(std::move(row));
    if (!ascendingOrder)
        std::ranges::reverse(fighters);
    return fighters;
}

/// There is nothing new to learn, so it brings nothing any more.
bool IsKnownLesson(const story_master& battle) {
    return StoryType(battle.story_type) == StoryType::Instruction && StoryFunction::IsClear(battle.story_master_id);
}

/// What the defeat of all enemies brings.
std::int32_t SumOfEnemies(const story_master* battle, std::int32_t story_character_master::* column) {
    std::int32_t sum = 0;
    if (battle && !IsKnownLesson(*battle))
        for (const auto& enemy : Fighters(battle->enemy_story_party_id, true))
            sum += *enemy.*column;
    return sum;
}

bool HasClass(const CharacterMasterProxy& character, std::int32_t classId) {
    const auto spec = ExpectRow<character_spec_master_novir>(character.character_id(), "想定外のキャラクターID:{0}");
    const auto classes = BoostFunction::GetClassupData(spec->boost_class_up_master_id);
    const std::int32_t reached = std::max(std::int32_t(character.boostSkills().size()), 1); // the first without boards
    return BoostFunction::GetClassupTable(reached, *classes, true)->character_class_id == classId;
}

/// The first battle with an enemy that stands for the whole list.
template <class Battles, class IdOf>
std::int32_t PictureOf(const Battles& battles, IdOf&& idOf) {
    for (const auto& battle : battles)
        if (battle->image_flag > 0)
            return StoryFunction::GetEnemyIds(idOf(*battle), false)[0];
    return -1;
}

}

std::int32_t StoryFunction::GetStageId(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    return battle ? std::max<std::int32_t>(battle->battle_stage_id, 0) : 0;
}

std::int32_t StoryFunction::GetStageIdEpisodeBattle(const Episode& episode, DifficultyType difficulty) {
    return GetStageId(GetStoryMasterId(episode, difficulty));
}

std::int32_t StoryFunction::GetStageIdEpisodeArea(const Rows<Episode>& episodes, DifficultyType difficulty) {
    return GetStageIdEpisodeBattle(*episodes.at(0), difficulty);
}

std::int32_t StoryFunction::GetStageIdTrainCategory(const TrainCategory& category) {
    const auto battle = FindRow(&story_train::category_id, category.category_id);
    return battle ? GetStageIdTrainBattle(*battle) : 0;
}

std::int32_t StoryFunction::GetStageIdEventBattle(const EventBattle& battle) {
    return GetStageId(battle.story_event_story_master_normal_id);
}

std::int32_t StoryFunction::GetStageIdEventCategory(const EventCategory& category) {
    const auto battle = FindRow(&story_event_group::story_event_group_id, category.story_event_group_id);
    return battle ? GetStageIdEventBattle(*battle) : 0;
}

StoryFunction::EnemyIds StoryFunction::GetEnemyIds(std::int32_t storyMasterId, bool ascendingOrder) {
    EnemyIds ids{-1, -1, -1};
    const auto enemies = GetEnemyDatas(storyMasterId, ascendingOrder);
    std::ranges::transform(enemies, ids.begin(), [](const auto& enemy) { return GetCardId(enemy->card_id); });
    return ids;
}

StoryFunction::EnemyIds StoryFunction::GetEnemyIdsEpisodeBattle(const Episode& episode, DifficultyType difficulty,
                                                                bool ascendingOrder) {
    return GetEnemyIds(GetStoryMasterId(episode, difficulty), ascendingOrder);
}

StoryFunction::EnemyIds StoryFunction::GetEnemyIdsTrainBattle(const TrainBattle& battle, bool ascendingOrder) {
    return GetEnemyIds(battle.story_master_id, ascendingOrder);
}

StoryFunction::EnemyIds StoryFunction::GetEnemyIdsEventBattle(const EventBattle& battle, bool ascendingOrder) {
    return GetEnemyIds(battle.story_event_story_master_normal_id, ascendingOrder);
}

std::int32_t StoryFunction::GetEnemyIdEpisodeArea(const Rows<Episode>& episodes, DifficultyType difficulty) {
    return PictureOf(episodes, [&](const Episode& episode) { return GetStoryMasterId(episode, difficulty); });
}

std::int32_t StoryFunction::GetEnemyIdEventCategory(const EventCategory& category) {
    const MasterRows<EventBattle> battles = EventBattle::data();
    std::vector<const EventBattle*> own;
    for (const EventBattle& battle : battles)
        if (battle.story_event_group_id == category.story_event_group_id)
            own.push_back(&battle);
    return PictureOf(own, [](const EventBattle& battle) { return battle.story_event_story_master_normal_id; });
}

std::int32_t StoryFunction::GetCardId(const std::string& cardId) {
    const std::size_t middle = cardId.find('_');
    if (middle == std::string::npos)
        throw std::invalid_argument("no card: " + cardId);
    return ParseNumber<std::int32_t>(cardId.substr(0, middle)) * 10000 +
           ParseNumber<std::int32_t>(cardId.substr(middle + 1));
}

std::string StoryFunction::GetCardId(std::int32_t cardId) {
    return Format("{0:D4}_{1:D4}", {cardId / 10000, cardId % 10000});
}

std::shared_ptr<const character_property_master> StoryFunction::GetEXMainEnemy(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    const auto party = battle ? story_party::GetData(battle->enemy_story_party_id) : nullptr;
    if (party)
        for (const std::int32_t id : {party->story_party_story_character3_id, party->story_party_story_character2_id}) {
            const auto enemy = story_character_master::GetData(id);
            if (auto base = enemy ? character_property_master::GetData(enemy->base_character_id) : nullptr)
                return base;
        }
    return nullptr;
}

std::int32_t StoryFunction::GetEXMainEnemyElementId(std::int32_t storyMasterId) {
    const auto enemy = GetEXMainEnemy(storyMasterId);
    return enemy ? enemy->character_group_id : -1;
}

StoryFunction::Rows<story_character_master> StoryFunction::GetAllyDatas(std::int32_t storyMasterId,
                                                                        bool ascendingOrder) {
    const auto battle = story_master::GetData(storyMasterId);
    return Fighters(battle ? battle->ally_story_party_id : -1, ascendingOrder);
}

StoryFunction::Rows<story_character_master> StoryFunction::GetEnemyDatas(std::int32_t storyMasterId,
                                                                         bool ascendingOrder) {
    const auto battle = story_master::GetData(storyMasterId);
    return Fighters(battle ? battle->enemy_story_party_id : -1, ascendingOrder);
}

/// It follows that of its enemies.
StoryFunction::Rows<story_character_master> StoryFunction::GetLessonParty(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    if (!battle || StoryType(battle->story_type) != StoryType::Instruction)
        return {};
    constexpr std::int32_t NOBODY = -1;
    const auto party = ExpectRow<story_party>(battle->enemy_story_party_id + 1, "想定外のstory_party_id:{0}");
    Rows<story_character_master> members;
    for (const std::int32_t id : {party->story_party_story_character1_id, party->story_party_story_character2_id,
                                  party->story_party_story_character3_id, party->story_party_story_character4_id,
                                  party->story_party_story_character5_id, party->story_party_story_character6_id})
        members.push_back(id == NOBODY ? nullptr
                                       : ExpectRow<story_character_master>(id, "想定外のキャラクターID : {0}"));
    return members;
}

std::int32_t StoryFunction::GetCoin(const story_master* battle) {
    return SumOfEnemies(battle, &story_character_master::zeny);
}

std::int32_t StoryFunction::GetVzpt(const story_master* battle) {
    return SumOfEnemies(battle, &story_character_master::vzpt);
}

std::vector<StoryRewardInfo> StoryFunction::GetRewardInfos(std::int32_t storyMasterId, bool removeFirstItem) {
    std::vector<StoryRewardInfo> rewards;
    const auto add = [&](std::int32_t category, std::int32_t id, std::int32_t count, bool isFirst) {
        if (category > 0)
            rewards.push_back({{.itemType = std::uint8_t(category), .itemId = id, .itemNum = count}, isFirst});
    };
    const auto battle = story_master::GetData(storyMasterId);
    if (!battle || IsKnownLesson(*battle))
        return rewards;
    const auto first = story_first_drop::GetData(battle->story_first_drop_table_id);
    if (first && !removeFirstItem && !IsClear(storyMasterId))
        for (const story_first_drop::Item& item : first->Items())
            add(item.category, item.id, item.num, true);
    if (const auto event = StoryRows::EventCategoryOf(storyMasterId); event && event->event_point_id >= 0)
        add(master::ItemCategory::EVENT_POINT, event->event_point_id,
            StoryRows::EventBattleOf(storyMasterId)->normal_event_point_num, false);
    if (const auto drop = story_item_drop::GetData(battle->story_item_drop_table_win_id))
        for (const story_item_drop::Item& item : drop->Items())
            if (item.category != master::ItemCategory::EQUIPMENT || !IsWonToday(storyMasterId)) // a piece a day
                add(item.category, item.id, 0, false);
    return rewards;
}

std::vector<StoryRewardInfo> StoryFunction::GetRewardInfosEpisodeBattle(const Episode& episode,
                                                                        DifficultyType difficulty) {
    return GetRewardInfos(GetStoryMasterId(episode, difficulty), true);
}

std::vector<StoryRewardInfo> StoryFunction::GetRewardInfosTrainBattle(const TrainBattle& battle) {
    return GetRewardInfos(battle.story_master_id, true);
}

std::vector<StoryRewardInfo> StoryFunction::GetRewardInfosEventBattle(const EventBattle& battle) {
    return GetRewardInfos(battle.story_event_story_master_normal_id, true);
}

std::string StoryFunction::GetDifficultyName(DifficultyType difficulty) {
    const bool isKnown = difficulty > DifficultyType::Normal && difficulty < DifficultyType::Num;
    return NumberedText("CMN_{0:D4}", 400 + (isKnown ? std::int32_t(difficulty) : 0));
}

std::string StoryFunction::WithDifficulty(const std::string& name, DifficultyType difficulty) {
    return name + " " + NumberedText("CMN_{0:D4}", 407 + std::int32_t(difficulty));
}

std::string StoryFunction::GetEpisodeAreaName(const Episode& firstEpisode) {
    const auto battle = story_master::GetData(firstEpisode.story_master_normal_id);
    return battle ? NumberedText("STG_{0:D4}", battle->battle_stage_id) : "";
}

std::string StoryFunction::GetEpisodeBattleName(const Episode& episode) {
    return NumberedText("BTL_{0:D4}", episode.story_episode_name_id);
}

std::string StoryFunction::GetTrainCategoryName(const TrainCategory& category) {
    return NumberedText("STR_{0:D4}", category.category_id);
}

std::string StoryFunction::GetTrainBattleName(const TrainBattle& battle) {
    return NumberedText("BTL_{0:D4}", battle.battle_id);
}

std::string StoryFunction::GetEventCategoryName(const EventCategory& category) {
    return NumberedText("STR_{0:D4}", category.story_event_group_name_id);
}

std::string StoryFunction::GetEventBattleName(const EventBattle& battle) {
    return NumberedText("BTL_{0:D4}", battle.story_event_episode_name_id);
}

std::string StoryFunction::GetInstructionBattleName(const story_master& battle) {
    return NumberedText("STR_{0:D4}", battle.story_master_id);
}

std::string StoryFunction::GetAreaOrCategoryName(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    switch (battle ? StoryType(battle->story_type) : StoryType::Sub) {
    case StoryType::Train: {
        const auto category = StoryRows::TrainCategoryOf(storyMasterId);
        return category ? GetTrainCategoryName(*category) : "";
    }
    case StoryType::Event: {
        const auto category = StoryRows::EventCategoryOf(storyMasterId);
        return category ? GetEventCategoryName(*category) : "";
    }
    case StoryType::Episode: {
        const auto episode = StoryRows::EpisodeOf(*battle);
        return episode ? GetEpisodeAreaName(*episode) : "";
    }
    default:
        return "";
    }
}

std::string StoryFunction::GetBattleName(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    switch (battle ? StoryType(battle->story_type) : StoryType::Sub) {
    case StoryType::Episode: {
        const auto episode = StoryRows::EpisodeOf(*battle);
        return episode ? GetEpisodeBattleName(*episode) : "";
    }
    case StoryType::Event: {
        const auto event = StoryRows::EventBattleOf(storyMasterId);
        return event ? GetEventBattleName(*event) : "";
    }
    case StoryType::Train: {
        const auto training = StoryRows::TrainBattleOf(storyMasterId);
        return training ? GetTrainBattleName(*training) : "";
    }
    case StoryType::RankEvent:
        return RankEventFunction::GetModeName(StoryRows::RankEventStageOf(storyMasterId).get());
    case StoryType::Instruction:
        return GetInstructionBattleName(*battle);
    default:
        return "";
    }
}

std::string StoryFunction::GetClearConditionName(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    if (!battle || battle->story_clear1_id < 0 || battle->story_clear1_id > 4)
        return "";
    const std::string id = Format("STR_{0:D4}", {840 + battle->story_clear1_id});
    if (SWinLossCondition::Conditions(battle->story_clear1_id) != SWinLossCondition::Conditions::Sharpen)
        return Localized(id);
    const auto enemy = story_character_master::GetData(battle->story_clear1_param1);
    const auto base = enemy ? character_property_master::GetData(enemy->base_character_id) : nullptr;
    const float percent = float(battle->story_clear1_param2) * 0.01f;
    return base ? Localized(id, {NumberedText("CHA_{0:D4}", base->character_group_id), percent}) : "";
}

bool StoryFunction::ExistsSortieCondition(std::int32_t storyMasterId) {
    const auto condition = Sortie(Expect(storyMasterId)->story_sorty1_id);
    return condition >= Sortie::MinLevel && condition <= Sortie::MaxLevel && condition != Sortie::None;
}

bool StoryFunction::IsOkSortieCondition(std::int32_t storyMasterId,
                                        const std::vector<std::optional<CharacterMasterProxy>>& characters,
                                        const std::vector<std::int32_t>& selected) {
    const auto battle = Expect(storyMasterId);
    const std::int32_t a = battle->story_sorty1_param1, b = battle->story_sorty1_param2;
    const auto count = [&](auto&& matches) {
        return std::ranges::count_if(characters, [&](const auto& one) { return one && matches(*one); });
    };
    const auto allSelected = [&](auto&& matches) {
        return std::ranges::all_of(selected, [&](std::int32_t index) {
            const auto* const one = index < 0 ? nullptr : &characters.at(std::size_t(index));
            return !one || !*one || matches(**one);
        });
    };
    switch (Sortie(battle->story_sorty1_id)) {
    case Sortie::MinLevel:
        return allSelected([&](const CharacterMasterProxy& one) { return one.level() >= a; });
    case Sortie::OfGroup:
        return count([&](const CharacterMasterProxy& one) { return one.property().character_group_id == a; }) >= b;
    case Sortie::OfScene:
        return count([&](const CharacterMasterProxy& one) {
                   return one.property().character_scene1_id == a || one.property().character_scene2_id == a;
               }) >= b;
    case Sortie::OfAttribute: {
        const std::int32_t group = CharacterAttribute::GetCharacterAttributeGroup(a);
        return count([&](const CharacterMasterProxy& one) {
                   return group != CharacterAttribute::Non &&
                          CharacterAttribute::GetCharacterAttributeGroup(one.character_attribute_id()) == group;
               }) >= b;
    }
    case Sortie::OfClass:
        return count([&](const CharacterMasterProxy& one) { return HasClass(one, a); }) >= b;
    case Sortie::MinMembers:
        return count([](const CharacterMasterProxy&) { return true; }) >= a;
    case Sortie::MaxLevel:
        return allSelected([&](const CharacterMasterProxy& one) { return one.level() <= a; });
    default:
        return true;
    }
}

std::string StoryFunction::GetSortieConditionName(std::int32_t storyMasterId) {
    const auto battle = Expect(storyMasterId);
    const std::int32_t a = battle->story_sorty1_param1, b = battle->story_sorty1_param2;
    const auto text = [](const char* id, std::vector<FormatValue> values) { return Localized(id, values); };
    switch (Sortie(battle->story_sorty1_id)) {
    case Sortie::MinLevel:
        return text("STR_0821", {a});
    case Sortie::OfGroup:
        return text("STR_0823", {NumberedText("CHA_{0:D4}", a), b});
    case Sortie::OfScene: {
        const auto scene = character_scene_master::GetData(a);
        return scene ? text("STR_0824", {NumberedText("PRM_{0:D4}", scene->scene_name_id), b}) : "";
    }
    case Sortie::OfAttribute: {
        const auto attribute = character_attribute_master::GetData(a);
        return attribute ? text("STR_0825", {NumberedText("PRM_{0:D4}", attribute->attribute_name_id), b}) : "";
    }
    case Sortie::OfClass:
        return text("STR_0826", {NumberedText("PRM_{0:D4}", a + 100), b});
    case Sortie::MinMembers:
        return text("STR_0827", {a});
    case Sortie::MaxLevel:
        return text("STR_0822", {a});
    default:
        return text("STR_0820", {});
    }
}
