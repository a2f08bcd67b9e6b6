#include "data/CharacterDefinitions.hpp"
#include "review/Review.hpp"
#include "rules/story/StoryDefinitions.hpp"

#include <algorithm>
#include <array>
#include <limits>
#include <regex>

namespace {

struct Reference {
    const char* column; // "table.column", as a pattern
    const char* target; // "table", whose first column it names, or "table.column"
    std::int64_t none = 0;
};
constexpr std::array REFERENCES{
    Reference{"ability_master\\.ability_effect\\d_id", "ability_effect_master"},
    Reference{"ability_effect_master\\.base_ability_effect_id", "ability_effect_master"},
    Reference{"boost_class_up_master\\.table\\.boost_panel_master_id", "boost_panel_master"},
    Reference{".*\\.(character_id|special_character_id|base_character_id)", "character_property_master"},
    Reference{"character_property_master\\.character_id", "character_spec_master_novir"},
    Reference{"character_property_master\\.character_attribute_id", "character_attribute_master"},
    Reference{".*\\.(atk|def)_attribute_id", "character_attribute_master"},
    Reference{".*\\.charge_skill_._attribute_id", "character_attribute_master", CharacterAttribute::Non},
    Reference{".*\\.element_id", "character_element_master"},
    Reference{"character_property_master\\.character_scene\\d_id", "character_scene_master"},
    Reference{"item_assist_phrase\\.episode_category_id", "character_scene_master"},
    Reference{"character_rank_bonus_master\\.category_id", "character_scene_master"},
    Reference{".*\\.friendship_table_id", "friendship_point_master"},
    Reference{".*\\.friendship_item_group_id", "friendship_item_master.friendship_item_group_id"},
    Reference{".*\\.friendship_item_drop_table_id", "friendship_item_drop_table"},
    Reference{".*\\.boost_param_master_id", "boost_param_master"},
    Reference{".*\\.boost_class_up_master_id", "boost_class_up_master"},
    Reference{".*\\.cosmo_id\\d?", "cosmo_master"},
    Reference{".*\\.(charge_skill_._id|team_skill_id|passive_skill_id\\d+)", "character_skill_spec_master"},
    Reference{".*\\.skill_ability_id", "ability_master"},
    Reference{"(?!ability_master).*\\.(ability_id(0\\d)?|set_ability_id|equipment_ability_id)", "ability_master"},
    Reference{"character_skill_spec_master\\.skill_level_table_id", "character_skill_level_table"},
    Reference{".*\\.character_skill_level_table_id", "character_skill_level_table"},
    Reference{"item_equipment\\.set_id", "set_effect_master"},
    Reference{".*\\.unlock_cost_id", "equipment_unlock"},
    Reference{".*\\.slot\\d_ability_table_id", "equipment_ability_table"},
    Reference{".*\\.base_status_id", "item_equipment_base_status"},
    Reference{".*\\.composition_id", "item_equipment_composition"},
    Reference{".*\\.unlock\\d_decomposition_id", "item_equipment_decomposition"},
    Reference{".*\\.vip_reward_table_id", "vip_reward"},
    Reference{".*\\.mission_set_id", "mission_set_master"},
    Reference{"mission_master\\.mission_condition_id", "mission_condition"},
    Reference{"mission_daily_master\\.mission_id", "mission_master"},
    Reference{".*\\.gasha_series_id", "gasha_series"},
    Reference{".*\\.gasha_pack_id", "gasha_pack"},
    Reference{"gasha_table_item\\.gasha_table_id", "gasha_table"},
    Reference{"gasha_pack\\.gasha_pack_id", "gasha_table.gasha_pack_id"}, // else players would pay for nothing
    Reference{"gasha_table\\.gasha_table_id", "gasha_table_item"},
    Reference{"gasha_pack\\.reward_pack_id", "gasha_reward.reward_pack_id"},
    Reference{".*\\.login_bonus_item_table_id", "login_bonus_item_table"},
    Reference{".*\\.login_bonus_comeback_id", "login_bonus_comeback_master"},
    Reference{".*\\.login_bonus_first_id", "login_bonus_first_master"},
    Reference{".*\\.story_master(_\\w+)?_id", "story_master"},
    Reference{".*\\.story_event_story_master_\\w+_id", "story_master"},
    Reference{"item_get_correlation\\.story_id", "story_master"},
    Reference{"story_master\\.story_unlock_param\\d", "story_master"},
    Reference{"story_master\\.(ally|enemy|enemy_support)_story_party_id", "story_party"},
    Reference{"ghoast_name\\.story_party_id\\d?", "story_party"},
    Reference{".*\\.story_party_story_character\\d_id", "story_character_master"},
    Reference{".*\\.assist_phrase_id", "item_assist_phrase"},
    Reference{"story_master\\.battle_stage_id", "stage_master"},
    Reference{"story_master\\.story_challenge_master_id", "story_challenge_master"},
    Reference{"story_master\\.story_first_drop_table_id", "story_first_drop"},
    Reference{"story_master\\.story_item_drop_table_\\w+_id", "story_item_drop"},
    Reference{"story_event\\.story_event_part_id", "story_top"},
    Reference{"ranking_event\\.ranking_event_part_id", "story_top"},
    Reference{"event_buff_master\\.event_buff_gamemode_param1", "story_top"},
    Reference{"story_event\\.story_event_group_id", "story_event_group.story_event_group_id"},
    Reference{"story_event\\.event_point_id", "item_event_point"},
    Reference{"story_train\\.category_id", "story_train_group"},
    Reference{"story_main\\.story_chapter_id", "story_area.story_chapter_id"},
    Reference{".*\\.event_buff_effect_id", "event_buff_effect"},
    Reference{".*\\.(event_group_id|ranking_event_group_id)", "ranking_event.ranking_event_group_id"},
    Reference{".*\\.score_group_id", "ranking_score_group"},
    Reference{"ranking_score_group\\.score\\d_id", "ranking_score"},
    Reference{".*\\.shop_package_id", "shop_package"},
    Reference{"shop_package\\.shop_package_id", "shop_package_item.shop_package_id"},
    Reference{".*\\.trading_group_id", "trading_group"},
    Reference{".*\\.help_type_id", "help_list_master.help_type_id"},
};

std::vector<Reference> ReferencesOf(const std::string& column) {
    static const auto patterns = [] {
        std::array<std::regex, REFERENCES.size()> made;
        std::ranges::transform(REFERENCES, made.begin(), [](const auto& one) { return std::regex(one.column); });
        return made;
    }();
    std::vector<Reference> found;
    for (std::size_t i = 0; i < REFERENCES.size(); i++)
        if (std::regex_match(column, patterns[i]))
            found.push_back(REFERENCES[i]);
    return found;
}

void CheckReferences(Review& review) {
    std::map<std::string, std::vector<Reference>> references; // by column
    review.ForEachCell([&](const std::string& column, const Json& cell, const Review::Row& row) {
        const auto* const id = cell.As<std::int64_t>();
        if (!id || *id <= 0) // which is none
            return;
        const auto [found, isNew] = references.try_emplace(column);
        if (isNew)
            found->second = ReferencesOf(column);
        for (const Reference& reference : found->second)
            if (*id != reference.none)
                review.ExpectId(*id, reference.target, Review::PlaceOf(row, column));
    });
}

/// What the game asks for by number.
void CheckNeeds(Review& review) {
    struct Need {
        const char* column;
        std::vector<std::int64_t> ids;
    };
    for (const auto& [column, ids] : {
             Need{"story_master",
                  {StoryMasterId::Tutorial1, StoryMasterId::Instruction_01, StoryMasterId::Instruction_02,
                   StoryMasterId::Instruction_03, StoryMasterId::Instruction_04, StoryMasterId::Instruction_05,
                   StoryMasterId::Instruction_06, StoryMasterId::Instruction_07, StoryMasterId::Tutorial2}},
             Need{"story_top", {StoryTopId::Gold, StoryTopId::Train, StoryTopId::RankEvent}},
             Need{"character_property_master", {9000}}, // stands in for previews
             Need{"character_scene_master", {50, 52, 53, 54, 55}}, Need{"ability_master", {70000, 70001}},
             Need{"item_skipticket", {0}}, Need{"gasha_pack.gasha_series_id", {0}}, // the first draw
             Need{"tips_master.type", {0, 1, 2}}, // battles, online battles, downloads
         })
        for (const std::int64_t id : ids)
            review.ExpectId(id, column, "the game");
}

void CheckRanges(Review& review) {
    struct Range {
        std::int64_t least, most;
    };
    static constexpr Range PRICES{0, std::numeric_limits<std::int32_t>::max()};
    static constexpr Range BOUGHT{1, PRICES.most}; // else players would pay for nothing
    static const std::map<std::string, Range> ranges{
        {"story_master.battle_type", {1, 32767}}, // no battle starts with 0
        {"story_main.story_part_id", {1, StoryTopId::Train - 1}},
        {"story_event.story_event_part_id", {StoryTopId::Event, StoryTopId::RankEvent - 1}},
        {"ranking_event.ranking_event_part_id", {StoryTopId::RankEvent, 9999}},
        {"character_rank_bonus_master.bonus_status_id", {0, 4}},
        {"character_skill_level_table.table.cost1", {0, 2}}, // turns less until a friend can help again
        {"event_special_character.event_type", {0, 0}},
        {"event_buff_effect.event_buff_effect_type_id", {0, 7}}, // EventGroup::Buff_Type
        {"gasha_series.gasha_type_id", {0, 2}},
        {"trading_group.display_count", {1, 1000}},
        {"trading_item.price", PRICES},
        {"trading_item.discount_price", PRICES},
        {"shop_package.price", PRICES},
        {"shop_package.discount_price", PRICES},
        {"gasha_pack.consume_item_num", PRICES},
        {"gasha_table.lottery_num", BOUGHT},
        {"gasha_table_item.item_num", BOUGHT},
        {"trading_item.item_num", BOUGHT},
        {"shop_package_item.item_num", BOUGHT},
        {"item_equipment.group_id", {0, 5}},
        {"item_assist_phrase.episode_category_id", {1, 7}},                       // each has a bit in the filter
        {"equipment_ability_table.table.equipment_effect1_param_min", {34, 100}}, // percent; less is shown as +0 %
    };
    static const std::map<std::string, std::set<std::int64_t>> codes{
        // Each digit says one thing (AbilityEffectGroup).
        {"ability_effect_master.group",
         {0, 1, 10, 11, 100, 101, 110, 111, 1000, 1001, 1010, 1011, 1100, 1101, 1110, 1111}},
        {"ability_effect_master.target", {0, 1, 2, 3, 10, 11, 12, 13, 20, 21, 22, 23}}, // a side, and whom of it
        {"character_attribute_master.attribute_group_id", {0, 1, 2, 70, 71, CharacterAttribute::Non}},
        {"event_buff_master.event_buff_gamemode_id", {-1, 0, 2, 4, 5, 8, 9}},
    };
    review.ForEachCell([&](const std::string& column, const Json& cell, const Review::Row& row) {
        const auto range = ranges.find(column);
        const auto code = codes.find(column);
        if (range == ranges.end() && code == codes.end())
            return;
        const std::int64_t number = *cell.As<std::int64_t>();
        const bool fits = range != ranges.end() ? range->second.least <= number && number <= range->second.most
                                                : code->second.contains(number);
        review.Expect(fits, Review::PlaceOf(row, column), std::to_string(number) + " can't stand there");
    });
}

}

void CheckIds(Review& review) {
    CheckReferences(review);
    CheckNeeds(review);
    CheckRanges(review);
}
