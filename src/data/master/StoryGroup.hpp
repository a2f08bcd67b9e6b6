/*
 * Describes the tables of the story mode as rows of plain numbers and text. The rows refer to each
 * other by id: an episode, a training battle or a lesson names its battle in story_master, the
 * battle names its parties, goals and rewards, and a party names its characters. Nothing here
 * checks that the row behind an id exists. Numbers start at 0 and texts empty until a row is
 * filled. The two drop tables also offer their numbered slots as an array.
 */
#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

// The row types name StoryGroup as an argument of their base, while the definition of the group
// lists the row types, so the name has to be known before both.
struct StoryGroup;

/// Extra goals of a battle, each with a reward.
struct story_challenge_master : MasterRow<StoryGroup, story_challenge_master> {
    // A battle refers to this id through story_challenge_master_id, so one row holds all the goals
    // of that battle.
    std::int32_t challenge_master_id = 0;
    // A goal takes six fields: its id, two parameters, and the category, id and number of its
    // reward. Goals 2 to 7 repeat this shape, so a change to the shape has to be made seven times
    // here and again in FIELDS.
    std::int16_t challenge1_id = 0;
    std::int32_t challenge1_param1 = 0, challenge1_param2 = 0;
    std::int16_t challenge1_item_category_id = 0;
    std::int32_t challenge1_item_id = 0, challenge1_item_num = 0;
    std::int16_t challenge2_id = 0;
    std::int32_t challenge2_param1 = 0, challenge2_param2 = 0;
    std::int16_t challenge2_item_category_id = 0;
    std::int32_t challenge2_item_id = 0, challenge2_item_num = 0;
    std::int16_t challenge3_id = 0;
    std::int32_t challenge3_param1 = 0, challenge3_param2 = 0;
    std::int16_t challenge3_item_category_id = 0;
    std::int32_t challenge3_item_id = 0, challenge3_item_num = 0;
    std::int16_t challenge4_id = 0;
    std::int32_t challenge4_param1 = 0, challenge4_param2 = 0;
    std::int16_t challenge4_item_category_id = 0;
    std::int32_t challenge4_item_id = 0, challenge4_item_num = 0;
    std::int16_t challenge5_id = 0;
    std::int32_t challenge5_param1 = 0, challenge5_param2 = 0;
    std::int16_t challenge5_item_category_id = 0;
    std::int32_t challenge5_item_id = 0, challenge5_item_num = 0;
    std::int16_t challenge6_id = 0;
    std::int32_t challenge6_param1 = 0, challenge6_param2 = 0;
    std::int16_t challenge6_item_category_id = 0;
    std::int32_t challenge6_item_id = 0, challenge6_item_num = 0;
    std::int16_t challenge7_id = 0;
    std::int32_t challenge7_param1 = 0, challenge7_param2 = 0;
    std::int16_t challenge7_item_category_id = 0;
    std::int32_t challenge7_item_id = 0, challenge7_item_num = 0;
    // This reward stands apart from the seven goals and has no goal id or parameters, so a walk
    // over the goals does not reach it.
    std::int16_t challenge_complete_item_category_id = 0;
    std::int32_t challenge_complete_item_id = 0, challenge_complete_item_num = 0;
    // The list names the members again in the order of their declaration. A new column belongs in
    // both places, at the same position.
    FIELDS(challenge_master_id, challenge1_id, challenge1_param1, challenge1_param2, challenge1_item_category_id,
           challenge1_item_id, challenge1_item_num, challenge2_id, challenge2_param1, challenge2_param2,
           challenge2_item_category_id, challenge2_item_id, challenge2_item_num, challenge3_id, challenge3_param1,
           challenge3_param2, challenge3_item_category_id, challenge3_item_id, challenge3_item_num, challenge4_id,
           challenge4_param1, challenge4_param2, challenge4_item_category_id, challenge4_item_id, challenge4_item_num,
           challenge5_id, challenge5_param1, challenge5_param2, challenge5_item_category_id, challenge5_item_id,
           challenge5_item_num, challenge6_id, challenge6_param1, challenge6_param2, challenge6_item_category_id,
           challenge6_item_id, challenge6_item_num, challenge7_id, challenge7_param1, challenge7_param2,
           challenge7_item_category_id, challenge7_item_id, challenge7_item_num, challenge_complete_item_category_id,
           challenge_complete_item_id, challenge_complete_item_num)
};

/// A character as a party of the story fields it: its values are fixed.
struct story_character_master : MasterRow<StoryGroup, story_character_master> {
    // The six character fields of story_party hold this id, not the base id below.
    std::int32_t story_character_id = 0;
    // Level, health, skills and the rest stand in this row itself, so two rows can share one base
    // character and still differ in strength.
    std::int32_t base_character_id = 0; // of the table `character_property_master`
    std::int16_t miasma_type = 0;
    std::int32_t story_character_name_id = 0, story_character_level = 0;
    std::int16_t story_character_star = 0, story_character_class = 0, rarity = 0, attribute_id = 0;
    std::int16_t battlestyle = 0;
    std::int32_t health = 0, strike_atk = 0, force_atk = 0, strike_def = 0, force_def = 0, luck = 0;
    std::int16_t dodge_prob = 0;
    // These five have an id only, while the team skill and the passive skills below come with a
    // level too.
    std::int32_t cosmo_id1 = 0, cosmo_id2 = 0, cosmo_id3 = 0, cosmo_id4 = 0, cosmo_id5 = 0;
    // The charge skills a, b and c have the same four fields: id, level, attribute and cool time.
    // The attribute of a skill is separate from the attribute_id of the character, so the two can
    // differ.
    std::int32_t charge_skill_a_id = 0;
    std::int16_t charge_skill_a_level = 0;
    std::int32_t charge_skill_a_attribute_id = 0;
    std::int16_t charge_skill_a_cool_time = 0;
    std::int32_t charge_skill_b_id = 0;
    std::int16_t charge_skill_b_level = 0;
    std::int32_t charge_skill_b_attribute_id = 0;
    std::int16_t charge_skill_b_cool_time = 0;
    std::int32_t charge_skill_c_id = 0;
    std::int16_t charge_skill_c_level = 0;
    std::int32_t charge_skill_c_attribute_id = 0;
    // support_skill_num shares this line but is not a part of charge skill c: a and b have no such
    // field.
    std::int16_t charge_skill_c_cool_time = 0, support_skill_num = 0;
    std::int32_t team_skill_id = 0;
    std::int16_t team_skill_level = 0;
    // Eleven pairs of id and level follow. The number stands at the end of passive_skill_id1 but
    // in the middle of passive_skill1_level, so take care when adding a pair, or a level ends up
    // beside the wrong skill.
    std::int32_t passive_skill_id1 = 0;
    std::int16_t passive_skill1_level = 0;
    std::int32_t passive_skill_id2 = 0;
    std::int16_t passive_skill2_level = 0;
    std::int32_t passive_skill_id3 = 0;
    std::int16_t passive_skill3_level = 0;
    std::int32_t passive_skill_id4 = 0;
    std::int16_t passive_skill4_level = 0;
    std::int32_t passive_skill_id5 = 0;
    std::int16_t passive_skill5_level = 0;
    std::int32_t passive_skill_id6 = 0;
    std::int16_t passive_skill6_level = 0;
    std::int32_t passive_skill_id7 = 0;
    std::int16_t passive_skill7_level = 0;
    std::int32_t passive_skill_id8 = 0;
    std::int16_t passive_skill8_level = 0;
    std::int32_t passive_skill_id9 = 0;
    std::int16_t passive_skill9_level = 0;
    std::int32_t passive_skill_id10 = 0;
    std::int16_t passive_skill10_level = 0;
    std::int32_t passive_skill_id11 = 0;
    std::int16_t passive_skill11_level = 0;
    std::int32_t slash_resist = 0, stab_resist = 0, shock_resist = 0, explosion_resist = 0, poison_resist = 0;
    std::int32_t bleed_resist = 0, burn_resist = 0, faint_resist = 0, freeze_resist = 0, stone_resist = 0;
    std::int32_t exp = 0;
    std::int32_t zeny = 0; // what its defeat brings
    std::int32_t vzpt = 0;
    // This id is text, unlike the other ids of the row, so it can't be compared with a number.
    std::string card_id;
    std::int16_t assist_phrase_id = 0;
    // Neighbours in this list often have the same type, so two swapped names would still compile.
    // Compare it with the declarations above after a change.
    FIELDS(story_character_id, base_character_id, miasma_type, story_character_name_id, story_character_level,
           story_character_star, story_character_class, rarity, attribute_id, battlestyle, health, strike_atk,
           force_atk, strike_def, force_def, luck, dodge_prob, cosmo_id1, cosmo_id2, cosmo_id3, cosmo_id4, cosmo_id5,
           charge_skill_a_id, charge_skill_a_level, charge_skill_a_attribute_id, charge_skill_a_cool_time,
           charge_skill_b_id, charge_skill_b_level, charge_skill_b_attribute_id, charge_skill_b_cool_time,
           charge_skill_c_id, charge_skill_c_level, charge_skill_c_attribute_id, charge_skill_c_cool_time,
           support_skill_num, team_skill_id, team_skill_level, passive_skill_id1, passive_skill1_level,
           passive_skill_id2, passive_skill2_level, passive_skill_id3, passive_skill3_level, passive_skill_id4,
           passive_skill4_level, passive_skill_id5, passive_skill5_level, passive_skill_id6, passive_skill6_level,
           passive_skill_id7, passive_skill7_level, passive_skill_id8, passive_skill8_level, passive_skill_id9,
           passive_skill9_level, passive_skill_id10, passive_skill10_level, passive_skill_id11, passive_skill11_level,
           slash_resist, stab_resist, shock_resist, explosion_resist, poison_resist, bleed_resist, burn_resist,
           faint_resist, freeze_resist, stone_resist, exp, zeny, vzpt, card_id, assist_phrase_id)
};

/// An episode of an event, with a battle for each difficulty.
struct story_event_group : MasterRow<StoryGroup, story_event_group> {
    // story_event has a story_event_group_id too, which ties the episodes to their event. Several
    // episodes can share it, while id is a separate number of the row.
    std::int32_t id = 0, story_event_group_id = 0;
    std::int16_t story_event_episode_id = 0, story_event_type = 0;
    std::int32_t story_event_episode_name_id = 0, story_event_episode_detail_id = 0;
    std::int16_t image_flag = 0; // above 0: its enemy is the event's picture
    // Four pairs follow, one for each difficulty: the battle in story_master and the event points
    // that go with it. Their order is that of difficulty_type, so difficulty 2 belongs to the
    // zephyk pair.
    std::int32_t story_event_story_master_normal_id = 0, normal_event_point_num = 0;
    std::int32_t story_event_story_master_hard_id = 0, hard_event_point_num = 0;
    std::int32_t story_event_story_master_zephyk_id = 0, zephyk_event_point_num = 0;
    std::int32_t story_event_story_master_despair_id = 0, despair_event_point_num = 0;
    // One period for the whole episode. The start dates of the harder difficulties are in
    // story_event.
    std::string begin_date, end_date;
    FIELDS(id, story_event_group_id, story_event_episode_id, story_event_type, story_event_episode_name_id,
           story_event_episode_detail_id, image_flag, story_event_story_master_normal_id, normal_event_point_num,
           story_event_story_master_hard_id, hard_event_point_num, story_event_story_master_zephyk_id,
           zephyk_event_point_num, story_event_story_master_despair_id, despair_event_point_num, begin_date, end_date)
};

/// An event of the story mode.
struct story_event : MasterRow<StoryGroup, story_event> {
    // Of these ids, story_event_group_id is the one that the episodes in story_event_group carry
    // as well. A search for the episodes of an event has to use it and not id or story_event_id.
    std::int32_t id = 0, story_event_group_id = 0, story_event_id = 0, story_event_group_name_id = 0;
    std::int32_t story_event_part_id = 0; // of the table `story_top`
    std::int16_t story_event_chapter_id = 0;
    std::int16_t event_type = 0; // 0 always, 1 for players who come back, others never
    std::int16_t display_priority = 0;
    std::int32_t creative_image_id = 0;
    // The normal difficulty has no date of its own here: the first date is that of the display,
    // and hard, zephyk and despair add one each. There is only one end date, that of the display.
    std::string event_display_begin_date, hard_begin_date, zephyk_begin_date, despair_begin_date;
    std::string event_display_end_date;
    std::int32_t story_event_notice_demo_id = 0, event_point_id = 0;
    // story_master has two limits with the same names, so an event and a single battle can each
    // set their own.
    std::int16_t clear_count_max_day = 0, clear_count_max_total = 0;
    FIELDS(id, story_event_group_id, story_event_id, story_event_group_name_id, story_event_part_id,
           story_event_chapter_id, event_type, display_priority, creative_image_id, event_display_begin_date,
           hard_begin_date, zephyk_begin_date, despair_begin_date, event_display_end_date, story_event_notice_demo_id,
           event_point_id, clear_count_max_day, clear_count_max_total)
};

/// The rewards for the first victory.
struct story_first_drop : MasterRow<StoryGroup, story_first_drop> {
    // A battle refers to this id through story_first_drop_table_id.
    std::int32_t story_first_drop_id = 0;
    // A slot is a category, an id and a number, nine times over. The default category 0 is not
    // below 0, so a row that was never filled does not look like nine empty slots.
    std::int16_t story_first_drop_item1_item_category = 0;
    std::int32_t story_first_drop_item1_id = 0, story_first_drop_item1_item_num = 0;
    std::int16_t story_first_drop_item2_item_category = 0;
    std::int32_t story_first_drop_item2_id = 0, story_first_drop_item2_item_num = 0;
    std::int16_t story_first_drop_item3_item_category = 0;
    std::int32_t story_first_drop_item3_id = 0, story_first_drop_item3_item_num = 0;
    std::int16_t story_first_drop_item4_item_category = 0;
    std::int32_t story_first_drop_item4_id = 0, story_first_drop_item4_item_num = 0;
    std::int16_t story_first_drop_item5_item_category = 0;
    std::int32_t story_first_drop_item5_id = 0, story_first_drop_item5_item_num = 0;
    std::int16_t story_first_drop_item6_item_category = 0;
    std::int32_t story_first_drop_item6_id = 0, story_first_drop_item6_item_num = 0;
    std::int16_t story_first_drop_item7_item_category = 0;
    std::int32_t story_first_drop_item7_id = 0, story_first_drop_item7_item_num = 0;
    std::int16_t story_first_drop_item8_item_category = 0;
    std::int32_t story_first_drop_item8_id = 0, story_first_drop_item8_item_num = 0;
    std::int16_t story_first_drop_item9_item_category = 0;
    std::int32_t story_first_drop_item9_id = 0, story_first_drop_item9_item_num = 0;
    FIELDS(story_first_drop_id, story_first_drop_item1_item_category, story_first_drop_item1_id,
           story_first_drop_item1_item_num, story_first_drop_item2_item_category, story_first_drop_item2_id,
           story_first_drop_item2_item_num, story_first_drop_item3_item_category, story_first_drop_item3_id,
           story_first_drop_item3_item_num, story_first_drop_item4_item_category, story_first_drop_item4_id,
           story_first_drop_item4_item_num, story_first_drop_item5_item_category, story_first_drop_item5_id,
           story_first_drop_item5_item_num, story_first_drop_item6_item_category, story_first_drop_item6_id,
           story_first_drop_item6_item_num, story_first_drop_item7_item_category, story_first_drop_item7_id,
           story_first_drop_item7_item_num, story_first_drop_item8_item_category, story_first_drop_item8_id,
           story_first_drop_item8_item_num, story_first_drop_item9_item_category, story_first_drop_item9_id,
           story_first_drop_item9_item_num)

    /// A category below 0 is an empty slot.
    struct Item {
        // There are no defaults here, so an Item declared without braces starts with undefined
        // values. The category is wider than in the row: braces accept the step from 16 to 32 bits
        // but would reject the way back for a value known only at run time.
        std::int32_t category, id, num;
    };
    // The array is a copy, so it may outlive the row, and changes to it do not reach the row. With
    // two slots filled and the other seven at -1 it still has nine entries, of which two count.
    std::array<Item, 9> Items() const;
};

/// What a victory may bring.
struct story_item_drop : MasterRow<StoryGroup, story_item_drop> {
    // story_master has three ids for this table, for a win, a loss and a draw. The row itself does
    // not tell which of them uses it.
    std::int32_t story_item_drop_id = 0;
    // A slot has a category and an id but no amount, unlike in story_first_drop. Code that wants
    // to show a number can't take it from this row.
    std::int16_t story_drop_item1_item_category = 0;
    std::int32_t story_drop_item1_id = 0;
    std::int16_t story_drop_item2_item_category = 0;
    std::int32_t story_drop_item2_id = 0;
    std::int16_t story_drop_item3_item_category = 0;
    std::int32_t story_drop_item3_id = 0;
    std::int16_t story_drop_item4_item_category = 0;
    std::int32_t story_drop_item4_id = 0;
    std::int16_t story_drop_item5_item_category = 0;
    std::int32_t story_drop_item5_id = 0;
    std::int16_t story_drop_item6_item_category = 0;
    std::int32_t story_drop_item6_id = 0;
    std::int16_t story_drop_item7_item_category = 0;
    std::int32_t story_drop_item7_id = 0;
    std::int16_t story_drop_item8_item_category = 0;
    std::int32_t story_drop_item8_id = 0;
    std::int16_t story_drop_item9_item_category = 0;
    std::int32_t story_drop_item9_id = 0;
    FIELDS(story_item_drop_id, story_drop_item1_item_category, story_drop_item1_id, story_drop_item2_item_category,
           story_drop_item2_id, story_drop_item3_item_category, story_drop_item3_id, story_drop_item4_item_category,
           story_drop_item4_id, story_drop_item5_item_category, story_drop_item5_id, story_drop_item6_item_category,
           story_drop_item6_id, story_drop_item7_item_category, story_drop_item7_id, story_drop_item8_item_category,
           story_drop_item8_id, story_drop_item9_item_category, story_drop_item9_id)

    /// A category below 0 is an empty slot.
    struct Item {
        // A type of its own, apart from story_first_drop::Item. The two do not convert into each
        // other, so code that serves both tables has to be a template or copy the values.
        std::int32_t category, id;
    };
    // The index is the number of the slot less one, so item4 is at index 3. The position stays the
    // same even if slots before it are empty.
    std::array<Item, 9> Items() const;
};

/// An episode of the main story, with a battle for each difficulty.
struct story_main : MasterRow<StoryGroup, story_main> {
    // Part, chapter and episode give the place in the story. story_area has the same part and
    // chapter fields, so a chapter is found by both numbers together, not by the chapter alone.
    std::int32_t id = 0;
    std::int16_t story_part_id = 0, story_chapter_id = 0, story_episode_id = 0;
    std::int32_t story_episode_name_id = 0, story_episode_detail_id = 0, creative_image_id = 0;
    std::int16_t image_flag = 0; // above 0: its enemy is the area's picture
    // The harder difficulties can start later than the normal one, but they share one end date.
    // The dates are kept as text, and this row does not check their form.
    std::string begin_date, hard_begin_date, zephyk_begin_date, despair_begin_date, end_date;
    // Four ids of battles in story_master, in the order of difficulty_type: 1 belongs to
    // story_master_hard_id and 3 to story_master_despair_id. They are separate fields, so code
    // that has a difficulty as a number must choose among the four names.
    std::int32_t story_master_normal_id = 0, story_master_hard_id = 0, story_master_zephyk_id = 0;
    std::int32_t story_master_despair_id = 0;
    FIELDS(id, story_part_id, story_chapter_id, story_episode_id, story_episode_name_id, story_episode_detail_id,
           creative_image_id, image_flag, begin_date, hard_begin_date, zephyk_begin_date, despair_begin_date, end_date,
           story_master_normal_id, story_master_hard_id, story_master_zephyk_id, story_master_despair_id)
};

/// A battle of the story mode.
struct story_master : MasterRow<StoryGroup, story_master> {
    // story_main, story_event_group, story_train and story_instruction hold this id to name their
    // battles.
    std::int32_t story_master_id = 0;
    // Type 0 goes with story_main, 2 with story_event_group, 3 with story_train and 5 with
    // story_instruction.
    std::int16_t story_type = 0;              // 0 episode, 1 sub story, 2 event, 3 training, 4 ranking event, 5 lesson
    std::int16_t battle_type = 0;             // above 0: three of six are picked first
    std::int16_t difficulty_type = 0;         // 0 normal, 1 hard, 2 zephyk, 3 despair
    // In spite of its name this is not a difficulty like the field above: a 3 here is a power of
    // 3, not despair. The default 0 is below 1 and so means none.
    std::int32_t display_difficulty_type = 0; // the power that a party should have; below 1 for none
    std::int16_t consumption_stamina = 0, battle_stage_id = 0, party_entry_person_limit = 0;
    // All three are ids of story_party: the allies, the enemies and the support of the enemies.
    std::int32_t ally_story_party_id = 0, enemy_story_party_id = 0, enemy_support_story_party_id = 0;
    std::int16_t battle_limit_turn = 0;
    std::int32_t battle_time_limit = 0;
    // Three conditions of one shape follow, an id with three parameters. Here all the parameters
    // have 32 bits, unlike in the entry rules below.
    std::int16_t story_clear1_id = 0; // what counts as a victory
    std::int32_t story_clear1_param1 = 0, story_clear1_param2 = 0, story_clear1_param3 = 0;
    std::int16_t story_clear2_id = 0;
    std::int32_t story_clear2_param1 = 0, story_clear2_param2 = 0, story_clear2_param3 = 0;
    std::int16_t story_clear3_id = 0;
    std::int32_t story_clear3_param1 = 0, story_clear3_param2 = 0, story_clear3_param3 = 0;
    // This is the challenge_master_id of a row in story_challenge_master. One id is enough, since
    // that row holds all seven goals.
    std::int32_t story_challenge_master_id = 0;
    // Three rules of one shape follow. param2 has only 16 bits, so a value such as 40000 does not
    // fit in it, while param1 and param3 can hold it.
    std::int16_t story_sorty1_id = 0; // which party may enter
    std::int32_t story_sorty1_param1 = 0;
    std::int16_t story_sorty1_param2 = 0;
    std::int32_t story_sorty1_param3 = 0;
    std::int16_t story_sorty2_id = 0;
    std::int32_t story_sorty2_param1 = 0;
    std::int16_t story_sorty2_param2 = 0;
    std::int32_t story_sorty2_param3 = 0;
    std::int16_t story_sorty3_id = 0;
    std::int32_t story_sorty3_param1 = 0;
    std::int16_t story_sorty3_param2 = 0;
    std::int32_t story_sorty3_param3 = 0;
    // The default 0 is not below 0, so it does not mean none. A battle without this demo needs a
    // negative number in its row.
    std::int32_t before_story_demo_id = 0; // below 0 for none
    std::int32_t after_story_demo_id = 0, story_battle_start_demo_id = 0, story_battle_end_demo_id = 0;
    // With param1 10 and param2 20, an id of 0 asks for battle 10 alone, 1 for both 10 and 20, and
    // 2 for either of them. The default 0 is therefore a condition too, and a battle that is
    // always open needs a negative id.
    std::int16_t story_unlock_id = 0; // below 0 always; after 0: the first battle, 1: both, 2: one of them
    std::int32_t story_unlock_param1 = 0, story_unlock_param2 = 0;
    std::int16_t story_playable1_id = 0;
    std::int32_t story_playable1_param1 = 0, story_playable1_param2 = 0;
    std::int16_t story_playable2_id = 0;
    // The last field here is not a parameter of story_playable2: it is the id of a row in
    // story_first_drop.
    std::int32_t story_playable2_param1 = 0, story_playable2_param2 = 0, story_first_drop_table_id = 0;
    // One id of story_item_drop for each outcome, with the one for a draw on the next line. The
    // rewards for the first victory are in a table of their own and do not go through these ids.
    std::int32_t story_item_drop_table_win_id = 0, story_item_drop_table_lose_id = 0;
    std::int32_t story_item_drop_table_draw_id = 0, friendship_point = 0;
    // Clears have a limit for the day and one in total. Tries have a separate limit for the day
    // below, and no total.
    std::int16_t disable_item_correlation = 0, clear_count_max_day = 0, clear_count_max_total = 0;
    std::int16_t try_count_max_day = 0;
    std::int16_t skip_ticket_use_enable = 0; // 0: no
    std::int16_t show_dialog_flag = 0;       // above 0: marked as new until it was seen
    FIELDS(story_master_id, story_type, battle_type, difficulty_type, display_difficulty_type, consumption_stamina,
           battle_stage_id, party_entry_person_limit, ally_story_party_id, enemy_story_party_id,
           enemy_support_story_party_id, battle_limit_turn, battle_time_limit, story_clear1_id, story_clear1_param1,
           story_clear1_param2, story_clear1_param3, story_clear2_id, story_clear2_param1, story_clear2_param2,
           story_clear2_param3, story_clear3_id, story_clear3_param1, story_clear3_param2, story_clear3_param3,
           story_challenge_master_id, story_sorty1_id, story_sorty1_param1, story_sorty1_param2, story_sorty1_param3,
           story_sorty2_id, story_sorty2_param1, story_sorty2_param2, story_sorty2_param3, story_sorty3_id,
           story_sorty3_param1, story_sorty3_param2, story_sorty3_param3, before_story_demo_id, after_story_demo_id,
           story_battle_start_demo_id, story_battle_end_demo_id, story_unlock_id, story_unlock_param1,
           story_unlock_param2, story_playable1_id, story_playable1_param1, story_playable1_param2, story_playable2_id,
           story_playable2_param1, story_playable2_param2, story_first_drop_table_id, story_item_drop_table_win_id,
           story_item_drop_table_lose_id, story_item_drop_table_draw_id, friendship_point, disable_item_correlation,
           clear_count_max_day, clear_count_max_total, try_count_max_day, skip_ticket_use_enable, show_dialog_flag)
};

/// A party of up to six story characters, and how the computer plays it.
struct story_party : MasterRow<StoryGroup, story_party> {
    // The ids refer to story_character_id in story_character_master. The six places are separate
    // fields, so code that walks over the party has to name each of them.
    std::int32_t story_party_id = 0, story_party_story_character1_id = 0, story_party_story_character2_id = 0;
    std::int32_t story_party_story_character3_id = 0, story_party_story_character4_id = 0;
    std::int32_t story_party_story_character5_id = 0, story_party_story_character6_id = 0;
    std::string story_party_ai_asset_name;
    // Nothing here keeps min at or below max, so the data has to. The same goes for the pairs of
    // bounds further down.
    std::int32_t story_party_marrowfall_min = 0, story_party_marrowfall_max = 0;
    std::int32_t story_party_ai_param = 0; // how long it thinks
    std::string battle_bgm_asset_name;
    // Four pairs of bounds start here: battle rank, rank, rate points and power. Each has its min
    // first.
    std::int32_t ghost_battle_rank_min = 0; // as the opponent of a player
    std::int32_t ghost_battle_rank_max = 0, ghost_rank_min = 0, ghost_rank_max = 0, ghost_rate_point_min = 0;
    std::int32_t ghost_rate_point_max = 0, ghost_power_min = 0, ghost_power_max = 0;
    // In these pairs max comes before min, the reverse of the bounds above. All four have the same
    // type, so a mix-up would compile without a word.
    std::int32_t ghost_rank_max_addition = 0, ghost_rank_min_addition = 0, ghost_rank_max_subtraction = 0;
    std::int32_t ghost_rank_min_subtraction = 0;
    FIELDS(story_party_id, story_party_story_character1_id, story_party_story_character2_id,
           story_party_story_character3_id, story_party_story_character4_id, story_party_story_character5_id,
           story_party_story_character6_id, story_party_ai_asset_name, story_party_marrowfall_min,
           story_party_marrowfall_max, story_party_ai_param, battle_bgm_asset_name, ghost_battle_rank_min,
           ghost_battle_rank_max, ghost_rank_min, ghost_rank_max, ghost_rate_point_min, ghost_rate_point_max,
           ghost_power_min, ghost_power_max, ghost_rank_max_addition, ghost_rank_min_addition,
           ghost_rank_max_subtraction, ghost_rank_min_subtraction)
};

/// One of the lists of battles: the main story, events, training.
struct story_top : MasterRow<StoryGroup, story_top> {
    // The events of a list are found by this number, which they hold in story_event_part_id.
    std::int32_t id = 0;
    // A text, while story_main and story_event_group keep the names of their episodes as numbers.
    std::string localize_name;
    std::int32_t title_image_id = 0, bg_image_id = 0, continued_flag = 0, prologue_demo = 0;
    FIELDS(id, localize_name, title_image_id, bg_image_id, continued_flag, prologue_demo)
};

/// A category of training battles, open on some days of the week. A limit of -1 is none.
struct story_train_group : MasterRow<StoryGroup, story_train_group> {
    // The battles in story_train carry the same category_id, so one category can hold many of
    // them.
    std::int32_t category_id = 0, display_order = 0;
    std::int16_t is_bonus = 0; // 1: yes
    std::string begin_date, end_date;
    // "135" is open on days 1, 3 and 5, and "0" on all seven. A day is one digit, so the text
    // needs no separators. An empty text is neither of the two forms.
    std::string play_timing;           // "0" for every day, else the days of the week as digits from 1 to 7
    // 0 and -1 are different: -1 lifts the limit, while the default 0 leaves no opening for stones
    // at all.
    std::int32_t open_stone_limit = 0; // how often a day it opens for stones
    // There are three prices, but the limit is a number of its own and can be higher or -1. Code
    // that picks a price by the count of openings has to stay within these three.
    std::int32_t open_stone_cost1 = 0, open_stone_cost2 = 0, open_stone_cost3 = 0, open_stone_sec = 0;
    // The way with items has its own limit and its own open_item_sec. It has a single price, made
    // of type, id and number, where stones have three.
    std::int32_t open_item_limit = 0; // and for items
    std::int32_t open_item_type = 0, open_item_id = 0, open_item_num = 0, open_item_sec = 0;
    std::int16_t image_index = 0;
    FIELDS(category_id, display_order, is_bonus, begin_date, end_date, play_timing, open_stone_limit, open_stone_cost1,
           open_stone_cost2, open_stone_cost3, open_stone_sec, open_item_limit, open_item_type, open_item_id,
           open_item_num, open_item_sec, image_index)
};

/// A training battle.
struct story_train : MasterRow<StoryGroup, story_train> {
    // Three different keys: battle_id is the number in this table, category_id leads to
    // story_train_group, and story_master_id leads to the battle itself. Only the last one may be
    // looked up in story_master.
    std::int32_t battle_id = 0, category_id = 0, story_master_id = 0;
    std::int32_t init_times = 0;          // how often a day
    // Five prices follow, against three in story_train_group. A limit of -1 or above 5 goes past
    // the last of them, so an index made from the count needs a bound.
    std::int32_t recover_stone_limit = 0; // how often a day that starts anew for stones
    std::int32_t recover_stone_cost1 = 0, recover_stone_cost2 = 0, recover_stone_cost3 = 0;
    // recover_stone_times is a number of times, where the group has open_stone_sec, so the two
    // can't be treated alike.
    std::int32_t recover_stone_cost4 = 0, recover_stone_cost5 = 0, recover_stone_times = 0;
    // As in the group, items have one price and a limit apart from that for stones, so using up
    // one limit leaves the other as it was.
    std::int32_t recover_item_limit = 0; // and for items
    std::int32_t recover_item_type = 0, recover_item_id = 0, recover_item_num = 0, recover_item_times = 0;
    FIELDS(battle_id, category_id, story_master_id, init_times, recover_stone_limit, recover_stone_cost1,
           recover_stone_cost2, recover_stone_cost3, recover_stone_cost4, recover_stone_cost5, recover_stone_times,
           recover_item_limit, recover_item_type, recover_item_id, recover_item_num, recover_item_times)
};

/// A chapter of the main story.
struct story_area : MasterRow<StoryGroup, story_area> {
    // This number gives the order only. The link to the episodes in story_main is the part and the
    // chapter on the next line.
    std::int32_t screen_display_id = 0; // the areas are shown in this order
    std::int16_t story_part_id = 0, story_chapter_id = 0;
    // One level for each of four difficulties. The last two are called veryhard and god here,
    // while the battle tables speak of zephyk and despair, so a search for those names does not
    // find these fields.
    std::int32_t normal_display_Lv = 0, hard_display_Lv = 0, veryhard_display_Lv = 0, god_display_Lv = 0;
    FIELDS(screen_display_id, story_part_id, story_chapter_id, normal_display_Lv, hard_display_Lv, veryhard_display_Lv,
           god_display_Lv)
};

/// The name of a player whom the computer plays, and the parties that may carry it.
struct ghoast_name : MasterRow<StoryGroup, ghoast_name> {
    std::int32_t id = 0;
    std::string name;
    // The first of the five has no number in its name, and the others run from 2 to 5. To learn
    // whether a party may carry this name, compare its id with all five fields.
    std::int32_t story_party_id = 0, story_party_id2 = 0, story_party_id3 = 0, story_party_id4 = 0;
    std::int32_t story_party_id5 = 0;
    FIELDS(id, name, story_party_id, story_party_id2, story_party_id3, story_party_id4, story_party_id5)
};

/// A lesson.
struct story_instruction : MasterRow<StoryGroup, story_instruction> {
    // story_episode_id has 32 bits here but 16 in story_main, so a value from this row may not fit
    // there.
    std::int32_t id = 0, story_episode_id = 0, story_episode_name_id = 0;
    std::int16_t image_flag = 0;
    std::string begin_date, end_date;
    // Just one battle, where an episode of story_main has four, so a lesson offers no choice of
    // difficulty. Its own period is in the two dates above.
    std::int32_t story_master_id = 0;
    FIELDS(id, story_episode_id, story_episode_name_id, image_flag, begin_date, end_date, story_master_id)
};

/// The story mode: its lists, battles, parties and rewards.
struct StoryGroup : MasterGroup<9, story_challenge_master, story_character_master, story_event_group, story_event,
                                story_first_drop, story_item_drop, story_main, story_master, story_party, story_top,
                                story_train_group, story_train, story_area, ghoast_name, story_instruction> {};
