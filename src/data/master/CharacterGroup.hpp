/*
 * Describes the master rows about characters, from identity, attributes and stats to skills and
 * what raising them costs. The rows refer to each other by plain numeric ids, so what is known of
 * one character is spread over several tables and has to be joined by character_id. Skill levels
 * are the exception: they lie nested inside their row, with a column for each cosmo count, and are
 * read through getters that take the count as a number. FIELDS names the columns of each struct in
 * the order of their declaration.
 */
#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

// Declared ahead because each row names the group as a template argument, while the group at the
// end names all the rows.
struct CharacterGroup;

/// An ability that a character has beyond those of its skills.
struct character_ability_correlation_master : MasterRow<CharacterGroup, character_ability_correlation_master> {
    // The id is that of the row, not of the character: the pair of character and ability lies in
    // the other two, so one character can have several rows.
    std::int32_t id = 0, character_id = 0, ability_id = 0;
    std::int16_t show_flag = 0;
    std::int32_t event_group_id = 0; // the story event in which it applies
    FIELDS(id, character_id, ability_id, show_flag, event_group_id)
};

/// How hard one attribute hits another.
struct character_attribute_correlation_master : MasterRow<CharacterGroup, character_attribute_correlation_master> {
    // The pair has a direction. Attribute 1 hitting attribute 2 is another row than 2 hitting 1,
    // so a lookup must not swap the two.
    std::int32_t id = 0, atk_attribute_id = 0, def_attribute_id = 0;
    std::int16_t damage_param = 0;
    FIELDS(id, atk_attribute_id, def_attribute_id, damage_param)
};

/// An attribute; the groups are what filters and conditions ask for.
struct character_attribute_master : MasterRow<CharacterGroup, character_attribute_master> {
    // The key of the row. The group below is a second, coarser id: several attributes can share
    // one, so it doesn't identify a row.
    std::int32_t attribute_id = 0;
    std::int16_t attribute_type = 0;
    std::int32_t attribute_group_id = 0, attribute_name_id = 0;
    FIELDS(attribute_id, attribute_type, attribute_group_id, attribute_name_id)
};

/// One element of one character.
struct character_element_correlation_master : MasterRow<CharacterGroup, character_element_correlation_master> {
    // Links the two sides one pair at a time: a character with three elements takes three rows,
    // and an element shared by ten characters appears in ten.
    std::int32_t id = 0, character_id = 0, element_id = 0;
    FIELDS(id, character_id, element_id)
};

/// Something that characters have in common.
struct character_element_master : MasterRow<CharacterGroup, character_element_master> {
    // Name and detail are ids as well, not the texts themselves.
    std::int32_t element_id = 0, element_name_id = 0, element_detail_id = 0;
    std::int16_t show_flag = 0;
    FIELDS(element_id, element_name_id, element_detail_id, show_flag)
};

/// A character: who it is.
struct character_property_master : MasterRow<CharacterGroup, character_property_master> {
    // The same id leads to the character's row in character_spec_master_novir, which has its stats
    // and skills.
    std::int32_t character_id = 0, character_group_id = 0;
    // A string, as is the status name id, while the summary name id between them is a number. Code
    // that handles all three needs both types.
    std::string character_standard_name_id;
    std::int32_t character_summary_name_id = 0;
    std::string character_status_name_id;
    // The same type as the rarity in character_rarity_master, where the limits of level and
    // experience are found.
    std::int16_t character_rarity = 0;
    std::int32_t character_gasha_category = 0, character_attribute_id = 0;
    std::int16_t character_battlestyle = 0, character_gender = 0;
    std::int16_t character_organization = 0; // its position
    std::int16_t character_size = 0;
    // Three fixed places for series, where elements have a table of pairs instead. A fourth series
    // would need a new column.
    std::int32_t character_scene1_id = 0, character_scene2_id = 0, character_scene3_id = 0;
    // Kept as text, so leading zeros and letters survive; comparing two of them orders them as
    // text, not as numbers.
    std::string character_card_number;
    std::int16_t character_release_flag = 0;
    std::string character_asset_name; // empty when it has no model
    // The friendship table id has 16 bits here but 32 in friendship_point_master, so a table with
    // an id above 32767 couldn't be named by a character.
    std::int16_t character_disable_flag = 0, character_list_flag = 0, friendship_table_id = 0;
    std::int32_t friendship_item_group_id = 0;
    FIELDS(character_id, character_group_id, character_standard_name_id, character_summary_name_id,
           character_status_name_id, character_rarity, character_gasha_category, character_attribute_id,
           character_battlestyle, character_gender, character_organization, character_size, character_scene1_id,
           character_scene2_id, character_scene3_id, character_card_number, character_release_flag,
           character_asset_name, character_disable_flag, character_list_flag, friendship_table_id,
           friendship_item_group_id)
};

/// What a skill does at each of its levels.
struct character_skill_level_table : MasterRow<CharacterGroup, character_skill_level_table> {
    // One level of the skill. The row around it holds the levels together, and the getters here
    // work on a single level.
    struct Table {
        std::int32_t skill_level_table_id = 0;
        std::int16_t skill_level = 0;
        std::int32_t power1 = 0; // for 1 to 7 cosmos, as everything that follows
        // The digit at the end is the cosmo count: power3 is the power with three cosmos. GetPower
        // and GetCritical turn a count into the column.
        std::int32_t power2 = 0, power3 = 0, power4 = 0, power5 = 0, power6 = 0, power7 = 0, critical1 = 0;
        std::int32_t critical2 = 0, critical3 = 0, critical4 = 0, critical5 = 0, critical6 = 0, critical7 = 0;
        // The one value without a variant for each cosmo count, which is why Cost takes no
        // argument.
        std::int32_t cost1 = 0; // the cool time
        // Columns without a further suffix belong to effect 1; those of effects 2 to 5 end in _e2
        // to _e5.
        std::int16_t time_count1 = 0, time_count2 = 0, time_count3 = 0, time_count4 = 0, time_count5 = 0;
        std::int16_t time_count6 = 0, time_count7 = 0;
        std::int32_t param1 = 0, param2 = 0, param3 = 0, param4 = 0, param5 = 0, param6 = 0, param7 = 0;
        // From here the same block of 14 columns, seven time counts and seven params, comes once
        // for each of the effects 2 to 5. A sixth effect would need its block here and in FIELDS,
        // and a case in TimeCountsOf and ParamsOf.
        std::int16_t time_count1_e2 = 0, time_count2_e2 = 0, time_count3_e2 = 0, time_count4_e2 = 0;
        std::int16_t time_count5_e2 = 0, time_count6_e2 = 0, time_count7_e2 = 0;
        std::int32_t param1_e2 = 0, param2_e2 = 0, param3_e2 = 0, param4_e2 = 0, param5_e2 = 0, param6_e2 = 0;
        std::int32_t param7_e2 = 0;
        // For example, GetTimeCount(3, 5) is answered from time_count5_e3, and GetParam(3, 0) from
        // param1_e3, since no cosmo is read as one.
        std::int16_t time_count1_e3 = 0, time_count2_e3 = 0, time_count3_e3 = 0, time_count4_e3 = 0;
        std::int16_t time_count5_e3 = 0, time_count6_e3 = 0, time_count7_e3 = 0;
        std::int32_t param1_e3 = 0, param2_e3 = 0, param3_e3 = 0, param4_e3 = 0, param5_e3 = 0, param6_e3 = 0;
        std::int32_t param7_e3 = 0;
        std::int16_t time_count1_e4 = 0, time_count2_e4 = 0, time_count3_e4 = 0, time_count4_e4 = 0;
        std::int16_t time_count5_e4 = 0, time_count6_e4 = 0, time_count7_e4 = 0;
        std::int32_t param1_e4 = 0, param2_e4 = 0, param3_e4 = 0, param4_e4 = 0, param5_e4 = 0, param6_e4 = 0;
        std::int32_t param7_e4 = 0;
        std::int16_t time_count1_e5 = 0, time_count2_e5 = 0, time_count3_e5 = 0, time_count4_e5 = 0;
        std::int16_t time_count5_e5 = 0, time_count6_e5 = 0, time_count7_e5 = 0;
        std::int32_t param1_e5 = 0, param2_e5 = 0, param3_e5 = 0, param4_e5 = 0, param5_e5 = 0, param6_e5 = 0;
        std::int32_t param7_e5 = 0;
        // Names 87 columns: 2 for id and level, 7 each for power and critical, 1 for the cost, and
        // 14 for each of the five effects.
        FIELDS(skill_level_table_id, skill_level, power1, power2, power3, power4, power5, power6, power7, critical1,
               critical2, critical3, critical4, critical5, critical6, critical7, cost1, time_count1, time_count2,
               time_count3, time_count4, time_count5, time_count6, time_count7, param1, param2, param3, param4, param5,
               param6, param7, time_count1_e2, time_count2_e2, time_count3_e2, time_count4_e2, time_count5_e2,
               time_count6_e2, time_count7_e2, param1_e2, param2_e2, param3_e2, param4_e2, param5_e2, param6_e2,
               param7_e2, time_count1_e3, time_count2_e3, time_count3_e3, time_count4_e3, time_count5_e3,
               time_count6_e3, time_count7_e3, param1_e3, param2_e3, param3_e3, param4_e3, param5_e3, param6_e3,
               param7_e3, time_count1_e4, time_count2_e4, time_count3_e4, time_count4_e4, time_count5_e4,
               time_count6_e4, time_count7_e4, param1_e4, param2_e4, param3_e4, param4_e4, param5_e4, param6_e4,
               param7_e4, time_count1_e5, time_count2_e5, time_count3_e5, time_count4_e5, time_count5_e5,
               time_count6_e5, time_count7_e5, param1_e5, param2_e5, param3_e5, param4_e5, param5_e5, param6_e5,
               param7_e5)

        static constexpr std::size_t ArrayLengthByCosmo = 8; // from 0 to 7 cosmos

        // Neither this nor GetCritical replaces a count of 0 by 1 as the getters for effects do;
        // both hand the column for one cosmo to NumberedColumn as its last argument.
        std::int32_t GetPower(int cosmo) const;
        std::int32_t GetCritical(int cosmo) const;
        std::int32_t Cost() const { return cost1; }

        // Of one of the ability's effects, from 1 to 5. No cosmo counts as one.
        std::int32_t GetTimeCount(int effectIndex, int cosmo) const;
        // An effect outside 1 to 5 gives 0, which the caller can't tell from a column that holds
        // 0.
        std::int32_t GetParam(int effectIndex, int cosmo) const;
        // Indexed by the cosmo count without subtracting one: place 3 is for three cosmos, and
        // place 0 equals place 1.
        std::array<std::int32_t, ArrayLengthByCosmo> TimeCountsByCosmo(int effectIndex) const;
        // Floats, although the columns are whole numbers. The values are converted but not scaled.
        std::array<float, ArrayLengthByCosmo> ParamsByCosmo(int effectIndex) const;
    };

    // The id of the whole set of levels. Each level in the table has an id of its own,
    // skill_level_table_id, and that is the kind GetTable is asked for, not a level number or a
    // place.
    std::int32_t character_skill_level_table_id = 0;
    // Held by value, so the levels live and die with this row. Whoever keeps a pointer to one must
    // keep the row as well.
    std::vector<Table> table;
    FIELDS(character_skill_level_table_id, table)

    const Table* GetTable(std::int32_t id) const { return FindEntry(table, id); }
};

/// A skill.
struct character_skill_spec_master : MasterRow<CharacterGroup, character_skill_spec_master> {
    // Only skill_id is the skill's own; the others on this line refer to its group and its texts.
    std::int32_t skill_id = 0, skill_group_id = 0, skill_name_id = 0, skill_detail_id = 0;
    std::int32_t skill_level_table_id = 0, skill_score_id = 0;
    std::int16_t arts_ability_type = 0;
    std::int32_t skill_ability_id = 0;
    // Close, middle and far are separate columns, so a skill can have a value for each range
    // independently of the others.
    std::int16_t attack_type = 0, attack_attribute = 0, attack_area_close = 0, attack_area_middle = 0;
    std::int16_t attack_area_far = 0;
    std::int32_t abilitytarget_arts_group_id = 0;
    std::string arts_asset_name;
    std::int16_t release_flag = 0;
    FIELDS(skill_id, skill_group_id, skill_name_id, skill_detail_id, skill_level_table_id, skill_score_id,
           arts_ability_type, skill_ability_id, attack_type, attack_attribute, attack_area_close, attack_area_middle,
           attack_area_far, abilitytarget_arts_group_id, arts_asset_name, release_flag)
};

/// A character: what it can do.
struct character_spec_master_novir : MasterRow<CharacterGroup, character_spec_master_novir> {
    std::int32_t character_id = 0;
    std::int16_t boost_param_master_id = 0, boost_class_up_master_id = 0;
    // Six stats come as a pair of min and max: health, strike attack, force attack, strike
    // defence, force defence and luck. The row gives only the two ends; nothing in it says how the
    // values between them run.
    std::int32_t health_min = 0, health_max = 0, strike_atk_min = 0, strike_atk_max = 0, force_atk_min = 0;
    std::int32_t force_atk_max = 0, strike_def_min = 0, strike_def_max = 0, force_def_min = 0;
    std::int32_t force_def_max = 0, luck_min = 0, luck_max = 0;
    // A single value, unlike the stats above: there is no min and max to go between.
    std::int16_t dodge_prob = 0;
    std::int32_t cosmo_id1 = 0; // of the table `cosmo_master`
    // Five fixed places for cosmos. The three charge skills that follow, a to c, each take an id,
    // an attribute and a cool time.
    std::int32_t cosmo_id2 = 0, cosmo_id3 = 0, cosmo_id4 = 0, cosmo_id5 = 0, charge_skill_a_id = 0;
    std::int32_t charge_skill_a_attribute_id = 0;
    // Belongs to this character's place for the skill. Table::cost1 is a cool time too, but one of
    // a skill level, so the two mustn't be mixed up.
    std::int16_t charge_skill_a_cool_time = 0;
    std::int32_t charge_skill_b_id = 0, charge_skill_b_attribute_id = 0;
    std::int16_t charge_skill_b_cool_time = 0;
    std::int32_t charge_skill_c_id = 0, charge_skill_c_attribute_id = 0;
    std::int16_t charge_skill_c_cool_time = 0;
    // One team skill, but three places for passive ones.
    std::int32_t team_skill_id = 0, passive_skill_id1 = 0, passive_skill_id2 = 0, passive_skill_id3 = 0;
    // Ten resistances, each in its own column; a new kind needs a member and an entry in FIELDS.
    std::int32_t slash_resist = 0, stab_resist = 0, shock_resist = 0, explosion_resist = 0, poison_resist = 0;
    std::int32_t bleed_resist = 0, burn_resist = 0, faint_resist = 0, freeze_resist = 0, stone_resist = 0;
    std::string auto_ai_asset_name;
    std::int16_t release_flag = 0;
    FIELDS(character_id, boost_param_master_id, boost_class_up_master_id, health_min, health_max, strike_atk_min,
           strike_atk_max, force_atk_min, force_atk_max, strike_def_min, strike_def_max, force_def_min, force_def_max,
           luck_min, luck_max, dodge_prob, cosmo_id1, cosmo_id2, cosmo_id3, cosmo_id4, cosmo_id5, charge_skill_a_id,
           charge_skill_a_attribute_id, charge_skill_a_cool_time, charge_skill_b_id, charge_skill_b_attribute_id,
           charge_skill_b_cool_time, charge_skill_c_id, charge_skill_c_attribute_id, charge_skill_c_cool_time,
           team_skill_id, passive_skill_id1, passive_skill_id2, passive_skill_id3, slash_resist, stab_resist,
           shock_resist, explosion_resist, poison_resist, bleed_resist, burn_resist, faint_resist, freeze_resist,
           stone_resist, auto_ai_asset_name, release_flag)
};

/// How characters of a rarity grow.
struct character_rarity_master : MasterRow<CharacterGroup, character_rarity_master> {
    std::int16_t rarity = 0, growth_curve = 0;
    std::int32_t max_level = 0;
    // 64 bits wide, while exp_num in exp_master has 32. Comparing the two is fine, but storing
    // this in 32 bits would lose values above 2147483647.
    std::int64_t max_exp = 0;
    FIELDS(rarity, growth_curve, max_level, max_exp)
};

/// The series that a character comes from.
struct character_scene_master : MasterRow<CharacterGroup, character_scene_master> {
    std::int32_t scene_id = 0, scene_name_id = 0;
    FIELDS(scene_id, scene_name_id)
};

/// What it costs to raise a skill to a level.
struct character_skill_improve_item : MasterRow<CharacterGroup, character_skill_improve_item> {
    // A row is told apart by the set of levels, the entry in it and the level together; the first
    // id alone is shared by the rows of one set.
    std::int32_t character_skill_level_table_id = 0, skill_level_table_id = 0;
    std::int16_t skill_level = 0; // that is reached
    // Four places for materials, each a type, an id and a number. Read the id together with its
    // type; all three are 0 unless filled.
    std::int32_t material_item_type1 = 0, material_item_id1 = 0, material_item_num1 = 0;
    std::int32_t material_item_type2 = 0, material_item_id2 = 0, material_item_num2 = 0;
    std::int32_t material_item_type3 = 0, material_item_id3 = 0, material_item_num3 = 0;
    std::int32_t material_item_type4 = 0, material_item_id4 = 0, material_item_num4 = 0;
    FIELDS(character_skill_level_table_id, skill_level_table_id, skill_level, material_item_type1, material_item_id1,
           material_item_num1, material_item_type2, material_item_id2, material_item_num2, material_item_type3,
           material_item_id3, material_item_num3, material_item_type4, material_item_id4, material_item_num4)
};

/// What a group of characters gains when its rank rises.
struct character_rank_bonus_master : MasterRow<CharacterGroup, character_rank_bonus_master> {
    std::int32_t bonus_id = 0;
    std::int16_t category_id = 0; // of the group: 50 to 59
    // Part of what sets the rows of one category apart: each has the rank it needs and a single
    // status with its amount, so a rank that raises two statuses takes two rows.
    std::int32_t need_rank = 0;
    std::int16_t bonus_status_id = 0;
    std::int32_t bonus_status_param = 0;
    FIELDS(bonus_id, category_id, need_rank, bonus_status_id, bonus_status_param)
};

/// The characters and their skills.
struct CharacterGroup : MasterGroup<2, character_ability_correlation_master, character_attribute_correlation_master,
                                    character_attribute_master, character_element_correlation_master,
                                    character_element_master, character_property_master, character_skill_level_table,
                                    character_skill_spec_master, character_spec_master_novir, character_rarity_master,
                                    character_scene_master, character_skill_improve_item, character_rank_bonus_master> {
};
