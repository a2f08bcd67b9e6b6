#include "content/WrittenTables.hpp"
#include "data/master/AbilityGroup.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/FileRecords.hpp"
#include "review/Review.hpp"

#include <regex>

namespace {

/// Which texts the numbers in a column mean.
const std::multimap<std::string, const char*> NUMBERED{
    {"ability_effect_master.name_id", "SKL_{0:D5}"},
    {"boost_class_up_master.table.character_class_id", "PRM_01{0:D2}"},
    {"character_attribute_master.attribute_name_id", "PRM_{0:D4}"},
    {"character_element_master.element_name_id", "ELEMENT_NAME_{0:D4}"},
    {"character_scene_master.scene_name_id", "PRM_{0:D4}"},
    {"event_buff_effect.event_buff_effect_detail_id", "CMP_{0:D4}"},
    {"gasha_pack.gasha_pack_detail_id", "GSP_{0:D4}"},
    {"gasha_series.gasha_series_id", "GST_{0:D4}"},
    {"gasha_series.gasha_series_name_id", "GASHA_SERIES_NAME_{0:D4}"},
    {"gasha_series.gasha_series_name_id", "GST_{0:D4}"},
    {"gasha_table.notice_text_id", "GSH_{0:D4}"},
    {"help_content_master.help_name", "HLC_{0:D4}"},
    {"help_list_master.help_type_name", "HLL_{0:D4}"},
    {"item_assist_phrase.item_id", "APG_{0:D4}"},
    {"item_assist_phrase.item_id", "ASP_{0:D4}"},
    {"item_charaexp_material.item_id", "ITM_21{0:D4}"},
    {"item_charaexp_material.item_id", "ITT_21{0:D4}"},
    {"item_equip_enhance_stone.item_id", "ITM_22{0:D4}"},
    {"item_equip_enhance_stone.item_id", "ITT_22{0:D4}"},
    {"item_event_point.item_id", "ITM_27{0:D4}"},
    {"item_event_point.item_id", "ITT_27{0:D4}"},
    {"item_event_special.item_id", "ITM_30{0:D4}"},
    {"item_event_special.item_id", "ITT_30{0:D4}"},
    {"item_gasha_ticket.item_id", "ITM_09{0:D4}"},
    {"item_gasha_ticket.item_id", "ITT_09{0:D4}"},
    {"item_general.item_id", "ITM_19{0:D4}"},
    {"item_generic_material.item_id", "ITM_20{0:D4}"},
    {"item_generic_material.item_id", "ITT_20{0:D4}"},
    {"item_honor.item_id", "HON_{0:D4}"},
    {"item_medal.item_id", "ITM_08{0:D4}"},
    {"item_medal.item_id", "ITT_08{0:D4}"},
    {"item_skipticket.item_id", "ITM_17{0:D4}"},
    {"item_skipticket.item_id", "ITT_17{0:D4}"},
    {"item_stamina_recover.item_id", "ITM_23{0:D4}"},
    {"item_stamina_recover.item_id", "ITT_23{0:D4}"},
    {"item_equipment.item_id", "EQN_{0:D4}"},
    {"item_equipment.detail_id", "EQN_{0:D4}"},
    {"item_shard.item_id", "BSN_{0:D4}"},
    {"item_shard.item_id", "MDL_{0:D4}"},
    {"item_shard.item_id", "SHD_{0:D4}"},
    {"item_shard.item_id", "SHN_03{0:D4}"},
    {"item_shard.name_id", "GOP_{0:D4}"},
    {"login_bonus_event_master.get_text_id", "LOG_{0:D4}"},
    {"login_bonus_event_master.title_id", "LOG_{0:D4}"},
    {"mission_condition.mission_condition_text_id", "MST_{0:D4}"},
    {"mission_set_master.mission_set_id", "MISSION_SET_NAME_{0:D4}"},
    {"rating_battle_rank.battle_rank_name_id", "CMN_09{0:D2}"},
    {"rating_battle_season.season_name_id", "SEASON_NAME_{0:D4}"},
    {"set_effect_master.set_ability_id", "SED_{0:D6}"},
    {"set_effect_master.set_ability_id", "SEN_{0:D6}"},
    {"shop_package.shop_package_id", "SIN_{0:D4}"},
    {"shop_package.shop_package_id", "SIS_{0:D4}"},
    {"stage_master.battle_stage_name_id", "STG_{0:D4}"},
    {"story_event.story_event_group_name_id", "STR_{0:D4}"},
    {"story_event_group.story_event_episode_name_id", "BTL_{0:D4}"},
    {"story_main.story_episode_name_id", "BTL_{0:D4}"},
    {"story_train_group.category_id", "STR_{0:D4}"},
    {"tips_master.localize_id", "TIP_{0:D4}"},
    {"tips_master.localize_id", "TPT_{0:D4}"},
    {"vip_master.vip_id", "SIN_{0:D4}"},
};

}

void CheckTexts(Review& review) {
    const std::regex form("([A-Z][A-Z_]+)_-?\\d+");
    std::map<std::string, std::optional<std::map<std::string, WrittenText>>> texts; // by what their ids begin with
    const auto expect = [&](const std::string& id, const std::string& column, const Review::Row& row) {
        std::smatch parts;
        if (!std::regex_match(id, parts, form))
            return;
        const auto [found, isNew] = texts.try_emplace(parts.str(1));
        if (isNew)
            review.Try([&] { found->second = WrittenTexts(review.GetContent(), found->first); });
        if (found->second && !found->second->contains(id))
            review.Expect(false, Review::PlaceOf(row, column), "there is no text " + id);
    };
    for (const std::string& path : review.GetContent().PathsIn("texts/"))
        review.Try([&] {
            for (const auto& [id, text] : FromFile<std::map<std::string, WrittenText>>(review.GetContent(), path))
                review.ExpectText(text, path + ", " + id);
        });
    review.ForEachCell([&](const std::string& column, const Json& cell, const Review::Row& row) {
        if (const auto* const text = cell.As<std::string>())
            return expect(*text, column, row);
        const auto [first, last] = NUMBERED.equal_range(column);
        for (auto one = first; one != last; ++one)
            expect(Format(one->second, {*cell.As<std::int64_t>()}), column, row);
    });
    for (const Review::Row& row : review.Rows("ability_master")) { // whose kind tells where its words stand
        const auto number = [&row](const char* column) { return *row.cells.Find(column)->As<std::int64_t>(); };
        const auto id = std::int32_t(number("ability_id"));
        expect(Format(ability_master::GetLocalizeKeyFromatName(id), {number("ability_name_id")}), "ability_name_id",
               row);
        expect(Format(ability_master::GetLocalizeKeyFormatDetail(id), {number("ability_detail_id")}),
               "ability_detail_id", row);
    }
    struct Optional { // a number below the first is none
        const char *table, *column, *id;
        std::int64_t first;
    };
    for (const Optional& one : {Optional{"story_challenge_master", "challenge1_id", "TRI_{0:D4}", 0},
                                Optional{"story_challenge_master", "challenge2_id", "TRI_{0:D4}", 0},
                                Optional{"story_challenge_master", "challenge3_id", "TRI_{0:D4}", 0},
                                Optional{"mission_master", "overwite_condition_text_id", "MST_{0:D4}", 0},
                                Optional{"gasha_pack", "step_number", "GSH_08{0:D2}", 1}})
        for (const Review::Row& row : review.Rows(one.table))
            if (const std::int64_t number = *row.cells.Find(one.column)->As<std::int64_t>(); number >= one.first)
                expect(Format(one.id, {number}), one.column, row);
}
