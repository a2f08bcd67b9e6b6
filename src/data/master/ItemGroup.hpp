#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct ItemGroup;
struct item_equipment_base_status;

/// The abilities that a slot of a piece of equipment may carry.
struct equipment_ability_table : MasterRow<ItemGroup, equipment_ability_table> {
    struct Table {
        std::int32_t equipment_drop_id = 0, equipment_ability_id = 0;
        std::int16_t equipment_effect1_param_min = 0, equipment_effect1_param_max = 0;
        std::int16_t equipment_effect2_param_min = 0, equipment_effect2_param_max = 0;
        std::int16_t equipment_effect3_param_min = 0, equipment_effect3_param_max = 0;
        std::int16_t equipment_effect4_param_min = 0, equipment_effect4_param_max = 0;
        std::int16_t equipment_effect5_param_min = 0, equipment_effect5_param_max = 0;
        FIELDS(equipment_drop_id, equipment_ability_id, equipment_effect1_param_min, equipment_effect1_param_max,
               equipment_effect2_param_min, equipment_effect2_param_max, equipment_effect3_param_min,
               equipment_effect3_param_max, equipment_effect4_param_min, equipment_effect4_param_max,
               equipment_effect5_param_min, equipment_effect5_param_max)

        /// The least and the most of an effect, counted from 0.
        std::pair<std::int16_t, std::int16_t> GetAbilityParameterRange(int effectIndex) const;
    };

    std::int32_t equipment_ability_table_id = 0;
    std::vector<Table> table;
    FIELDS(equipment_ability_table_id, table)

    const Table* GetTable(std::int32_t id) const { return FindEntry(table, id); }
};

/// What it costs to open the three ability slots of a piece of equipment.
struct equipment_unlock : MasterRow<ItemGroup, equipment_unlock> {
    std::int32_t equipment_unlock_cost_id = 0, equipment_slot1_cost_zeny = 0, equipment_slot2_cost_zeny = 0;
    std::int32_t equipment_slot3_cost_zeny = 0, slot1_1_material_item_type = 0, slot1_1_material_item_id = 0;
    std::int32_t slot1_1_material_item_num = 0, slot1_2_material_item_type = 0, slot1_2_material_item_id = 0;
    std::int32_t slot1_2_material_item_num = 0, slot1_3_material_item_type = 0, slot1_3_material_item_id = 0;
    std::int32_t slot1_3_material_item_num = 0, slot1_4_material_item_type = 0, slot1_4_material_item_id = 0;
    std::int32_t slot1_4_material_item_num = 0, slot1_5_material_item_type = 0, slot1_5_material_item_id = 0;
    std::int32_t slot1_5_material_item_num = 0, slot1_enhancement_stone_num = 0, slot2_1_material_item_type = 0;
    std::int32_t slot2_1_material_item_id = 0, slot2_1_material_item_num = 0, slot2_2_material_item_type = 0;
    std::int32_t slot2_2_material_item_id = 0, slot2_2_material_item_num = 0, slot2_3_material_item_type = 0;
    std::int32_t slot2_3_material_item_id = 0, slot2_3_material_item_num = 0, slot2_4_material_item_type = 0;
    std::int32_t slot2_4_material_item_id = 0, slot2_4_material_item_num = 0, slot2_5_material_item_type = 0;
    std::int32_t slot2_5_material_item_id = 0, slot2_5_material_item_num = 0, slot2_enhancement_stone_num = 0;
    std::int32_t slot3_1_material_item_type = 0, slot3_1_material_item_id = 0, slot3_1_material_item_num = 0;
    std::int32_t slot3_2_material_item_type = 0, slot3_2_material_item_id = 0, slot3_2_material_item_num = 0;
    std::int32_t slot3_3_material_item_type = 0, slot3_3_material_item_id = 0, slot3_3_material_item_num = 0;
    std::int32_t slot3_4_material_item_type = 0, slot3_4_material_item_id = 0, slot3_4_material_item_num = 0;
    std::int32_t slot3_5_material_item_type = 0, slot3_5_material_item_id = 0, slot3_5_material_item_num = 0;
    std::int32_t slot3_enhancement_stone_num = 0;
    FIELDS(equipment_unlock_cost_id, equipment_slot1_cost_zeny, equipment_slot2_cost_zeny, equipment_slot3_cost_zeny,
           slot1_1_material_item_type, slot1_1_material_item_id, slot1_1_material_item_num, slot1_2_material_item_type,
           slot1_2_material_item_id, slot1_2_material_item_num, slot1_3_material_item_type, slot1_3_material_item_id,
           slot1_3_material_item_num, slot1_4_material_item_type, slot1_4_material_item_id, slot1_4_material_item_num,
           slot1_5_material_item_type, slot1_5_material_item_id, slot1_5_material_item_num, slot1_enhancement_stone_num,
           slot2_1_material_item_type, slot2_1_material_item_id, slot2_1_material_item_num, slot2_2_material_item_type,
           slot2_2_material_item_id, slot2_2_material_item_num, slot2_3_material_item_type, slot2_3_material_item_id,
           slot2_3_material_item_num, slot2_4_material_item_type, slot2_4_material_item_id, slot2_4_material_item_num,
           slot2_5_material_item_type, slot2_5_material_item_id, slot2_5_material_item_num, slot2_enhancement_stone_num,
           slot3_1_material_item_type, slot3_1_material_item_id, slot3_1_material_item_num, slot3_2_material_item_type,
           slot3_2_material_item_id, slot3_2_material_item_num, slot3_3_material_item_type, slot3_3_material_item_id,
           slot3_3_material_item_num, slot3_4_material_item_type, slot3_4_material_item_id, slot3_4_material_item_num,
           slot3_5_material_item_type, slot3_5_material_item_id, slot3_5_material_item_num, slot3_enhancement_stone_num)
};

/// The name of a category of items.
struct item_category : MasterRow<ItemGroup, item_category> {
    std::int16_t item_category_id = 0;
    std::int16_t item_category_name_id = 0; // of the text "COM_" + 10000 and this
    FIELDS(item_category_id, item_category_name_id)
};

/// A piece of equipment.
struct item_equipment : MasterRow<ItemGroup, item_equipment> {
    std::int32_t item_id = 0;
    std::int32_t group_id = 0; // where it is worn: 6 parts
    std::int32_t name_id = 0, detail_id = 0, set_id = 0, num_limit = 0;
    std::int16_t category = 0;
    std::int16_t rarity = 0;     // 0: common
    std::int32_t cond_level = 0; // of a character that may wear it
    std::int32_t rank = 0;
    // Such a character has one element of each of the three conditions; -1 for none.
    std::int32_t cond_element_id_a1 = 0;
    std::int32_t cond_element_id_a2 = 0, cond_element_id_a3 = 0, cond_element_id_b1 = 0, cond_element_id_b2 = 0;
    std::int32_t cond_element_id_b3 = 0, cond_element_id_c1 = 0, cond_element_id_c2 = 0, cond_element_id_c3 = 0;
    std::int16_t unique_flag = 0;
    std::int32_t unlock_cost_id = 0;
    std::int16_t slot1_unlock = 0;
    std::int32_t slot1_ability_table_id = 0; // below 0: can not be made
    std::int16_t slot2_unlock = 0;
    std::int32_t slot2_ability_table_id = 0;
    std::int16_t slot3_unlock = 0;
    std::int32_t slot3_ability_table_id = 0, exchange_zeny = 0, base_status_id = 0;
    std::int32_t composition_id = 0;           // -1: can not be made
    std::int32_t unlock0_decomposition_id = 0; // with one ability
    std::int32_t unlock1_decomposition_id = 0; // with two
    std::int32_t unlock2_decomposition_id = 0; // with three
    std::int16_t sellable_flg = 0;
    std::int16_t decompositionable_flg = 0; // 0: can not be taken apart
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    std::string start_date, end_date;
    FIELDS(item_id, group_id, name_id, detail_id, set_id, num_limit, category, rarity, cond_level, rank,
           cond_element_id_a1, cond_element_id_a2, cond_element_id_a3, cond_element_id_b1, cond_element_id_b2,
           cond_element_id_b3, cond_element_id_c1, cond_element_id_c2, cond_element_id_c3, unique_flag, unlock_cost_id,
           slot1_unlock, slot1_ability_table_id, slot2_unlock, slot2_ability_table_id, slot3_unlock,
           slot3_ability_table_id, exchange_zeny, base_status_id, composition_id, unlock0_decomposition_id,
           unlock1_decomposition_id, unlock2_decomposition_id, sellable_flg, decompositionable_flg, icon_asset_name,
           item_disable_flag, release_flag, start_date, end_date)

    std::string LocalizedEquipName() const;

    /// Of a slot counted from 0; -1 for no such slot.
    std::int32_t GetSlotAbilityTableID(int slotIndex) const;
    std::shared_ptr<const item_equipment_base_status> BaseStatus() const;

    /// A list for each part, in the order in which the parts first occur.
    static std::vector<std::vector<std::shared_ptr<const item_equipment>>> AllDataByPart();
};

/// A ticket for a draw.
struct item_gasha_ticket : MasterRow<ItemGroup, item_gasha_ticket> {
    std::int32_t item_id = 0, name_id = 0, detail_id = 0, num_limit = 0, exchange_zeny = 0;
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, name_id, detail_id, num_limit, exchange_zeny, icon_asset_name, item_disable_flag, release_flag)
};

/// A medal, with which exchange shops are paid.
struct item_medal : MasterRow<ItemGroup, item_medal> {
    std::int32_t item_id = 0, name_id = 0, detail_id = 0, num_limit = 0, exchange_zeny = 0;
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, name_id, detail_id, num_limit, exchange_zeny, icon_asset_name, item_disable_flag, release_flag)
};

/// The shards of a character. Their item id is the id of the character.
struct item_shard : MasterRow<ItemGroup, item_shard> {
    std::int32_t item_id = 0, name_id = 0, detail_id = 0, num_limit = 0;
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, name_id, detail_id, num_limit, icon_asset_name, item_disable_flag, release_flag)
};

/// A ticket that skips a battle.
struct item_skipticket : MasterRow<ItemGroup, item_skipticket> {
    std::int32_t item_id = 0, name_id = 0, detail_id = 0, num_limit = 0, exchange_zeny = 0;
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, name_id, detail_id, num_limit, exchange_zeny, icon_asset_name, item_disable_flag, release_flag)
};

/// A battle that yields an item.
struct item_get_correlation : MasterRow<ItemGroup, item_get_correlation, std::string> {
    std::string mode;
    std::int32_t item_category = 0, item_id = 0, story_id = 0;
    std::int32_t advice_rate = 0; // the best come first
    FIELDS(mode, item_category, item_id, story_id, advice_rate)
};

/// An item of no other category.
struct item_general : MasterRow<ItemGroup, item_general> {
    std::int32_t item_id = 0, name_id = 0, detail_id = 0, num_limit = 0;
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, name_id, detail_id, num_limit, icon_asset_name, item_disable_flag, release_flag)
};

/// A plan of rewards for subscribers.
struct vip_master : MasterRow<ItemGroup, vip_master> {
    std::int32_t vip_id = 0, vip_group_id = 0, vip_name_id = 0, vip_detail_id = 0, vip_reward_table_id = 0;
    std::int16_t vip_duration_time = 0;
    std::int32_t next_reward_duration_time = 0;
    std::int16_t max_count = 0;
    std::string icon_asset_name;
    std::int16_t release_flag = 0;
    FIELDS(vip_id, vip_group_id, vip_name_id, vip_detail_id, vip_reward_table_id, vip_duration_time,
           next_reward_duration_time, max_count, icon_asset_name, release_flag)
};

/// The rewards of such a plan.
struct vip_reward : MasterRow<ItemGroup, vip_reward> {
    struct Table {
        std::int32_t reward_id = 0, reward_pack_id = 0, reward_group_id = 0;
        std::int16_t item_type = 0;
        std::int32_t item_id = 0, item_num = 0;
        FIELDS(reward_id, reward_pack_id, reward_group_id, item_type, item_id, item_num)
    };

    std::int32_t vip_reward_table_id = 0;
    std::vector<Table> table;
    FIELDS(vip_reward_table_id, table)

    const Table* GetTable(std::int32_t id) const { return FindEntry(table, id); }
};

/// Experience for a character.
struct item_charaexp_material : MasterRow<ItemGroup, item_charaexp_material> {
    std::int32_t item_id = 0, num_limit = 0, exchange_zeny = 0, baseline_exp = 0;
    std::int32_t fit_attribute_group_id = 0; // characters of this group get more; -1 for none
    std::int32_t fit_attribute_exp = 0;
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, num_limit, exchange_zeny, baseline_exp, fit_attribute_group_id, fit_attribute_exp, icon_asset_name,
           item_disable_flag, release_flag)
};

/// The up to three values that a piece of equipment raises, and by how much.
struct item_equipment_base_status : MasterRow<ItemGroup, item_equipment_base_status> {
    std::int32_t base_status_id = 0;
    std::int32_t effect1 = 0; // 1 health, 2 strike_atk, 3 shot_atk, 4 strike_def, 5 shot_def, 6 luck, 7 dodge
    std::int32_t effect1_param = 0, effect2 = 0, effect2_param = 0, effect3 = 0, effect3_param = 0;
    std::int32_t effect1_enhance1_param = 0; // comes on top with the second ability
    std::int32_t effect2_enhance1_param = 0, effect3_enhance1_param = 0;
    std::int32_t effect1_enhance2_param = 0; // and with the third
    std::int32_t effect2_enhance2_param = 0, effect3_enhance2_param = 0;
    FIELDS(base_status_id, effect1, effect1_param, effect2, effect2_param, effect3, effect3_param,
           effect1_enhance1_param, effect2_enhance1_param, effect3_enhance1_param, effect1_enhance2_param,
           effect2_enhance2_param, effect3_enhance2_param)

    /// One of the three values, from 1 on; 0 for any other. It grows with the second and the third ability.
    std::int32_t Value(int index, std::size_t abilityCount) const;
};

/// A material.
struct item_generic_material : MasterRow<ItemGroup, item_generic_material> {
    std::int32_t item_id = 0;
    std::int16_t sub_category = 0; // of ItemCategory::GenericSubType
    std::int32_t num_limit = 0, exchange_zeny = 0;
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, sub_category, num_limit, exchange_zeny, icon_asset_name, item_disable_flag, release_flag)
};

/// An item that restores stamina.
struct item_stamina_recover : MasterRow<ItemGroup, item_stamina_recover> {
    std::int32_t item_id = 0, num_limit = 0, exchange_zeny = 0, recover_point = 0;
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    std::string begin_date; // before the year 2000: always valid
    std::string end_date;
    FIELDS(item_id, num_limit, exchange_zeny, recover_point, icon_asset_name, item_disable_flag, release_flag,
           begin_date, end_date)

    bool IsTimeLimited() const;
    bool IsOver() const;
};

/// What it costs to make a piece of equipment.
struct item_equipment_composition : MasterRow<ItemGroup, item_equipment_composition> {
    std::int32_t composition_id = 0, material_item_type1 = 0, material_item_id1 = 0, material_item_num1 = 0;
    std::int32_t material_item_type2 = 0, material_item_id2 = 0, material_item_num2 = 0;
    std::int32_t material_item_type3 = 0, material_item_id3 = 0, material_item_num3 = 0;
    std::int32_t material_item_type4 = 0, material_item_id4 = 0, material_item_num4 = 0, cost_zeny = 0;
    std::int32_t enhancement_stone_num = 0;
    std::string start_date, end_date;
    FIELDS(composition_id, material_item_type1, material_item_id1, material_item_num1, material_item_type2,
           material_item_id2, material_item_num2, material_item_type3, material_item_id3, material_item_num3,
           material_item_type4, material_item_id4, material_item_num4, cost_zeny, enhancement_stone_num, start_date,
           end_date)
};

/// What is left of a piece of equipment that is taken apart.
struct item_equipment_decomposition : MasterRow<ItemGroup, item_equipment_decomposition> {
    std::int32_t decomposition_id = 0;
    std::int32_t earn_item_type1 = 0; // below 0 for none
    std::int32_t earn_item_id1 = 0, earn_item_num1 = 0, earn_item_type2 = 0, earn_item_id2 = 0;
    std::int32_t earn_item_num2 = 0, earn_item_type3 = 0, earn_item_id3 = 0, earn_item_num3 = 0;
    FIELDS(decomposition_id, earn_item_type1, earn_item_id1, earn_item_num1, earn_item_type2, earn_item_id2,
           earn_item_num2, earn_item_type3, earn_item_id3, earn_item_num3)
};

/// A stone that strengthens equipment.
struct item_equip_enhance_stone : MasterRow<ItemGroup, item_equip_enhance_stone> {
    std::int32_t item_id = 0;
    std::int16_t group_id = 0;
    std::int32_t num_limit = 0, exchange_zeny = 0;
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, group_id, num_limit, exchange_zeny, icon_asset_name, item_disable_flag, release_flag)
};

/// A phrase, said by a character, for the start of an online battle.
struct item_assist_phrase : MasterRow<ItemGroup, item_assist_phrase> {
    std::int32_t item_id = 0, character_id = 0, episode_id = 0, character_category_id = 0;
    std::int32_t episode_category_id = 0; // of the table `character_scene_master`
    std::int32_t exchange_item_type = 0, exchange_item_id = 0, exchange_item_num = 0;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, character_id, episode_id, character_category_id, episode_category_id, exchange_item_type,
           exchange_item_id, exchange_item_num, item_disable_flag, release_flag)
};

/// The ability that six pieces of one set give together.
struct set_effect_master : MasterRow<ItemGroup, set_effect_master> {
    std::int32_t set_id = 0, set_name_id = 0, set_detail_id = 0, set_ability_id = 0, set_count = 0;
    std::int16_t release_flag = 0;
    FIELDS(set_id, set_name_id, set_detail_id, set_ability_id, set_count, release_flag)
};

/// The points of an event.
struct item_event_point : MasterRow<ItemGroup, item_event_point> {
    std::int32_t item_id = 0, num_limit = 0, exchange_zeny = 0;
    std::string icon_asset_name;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, num_limit, exchange_zeny, icon_asset_name, item_disable_flag, release_flag)
};

/// An item that makes a party stronger in the battles of one ranking event.
struct item_event_special : MasterRow<ItemGroup, item_event_special> {
    std::int32_t item_id = 0;
    std::int16_t event_type = 0;
    std::int32_t event_group_id = 0; // the ranking event
    std::int32_t name_id = 0, text_id = 0;
    std::int32_t ability_id01 = 0; // -1 for none
    std::int32_t ability_id02 = 0, ability_id03 = 0, ability_id04 = 0, ability_id05 = 0;
    std::int16_t release_flag = 0;
    std::string begin_date, end_date;
    std::int16_t item_disable_flag = 0;
    std::int32_t num_limit = 0, exchange_zeny = 0;
    std::int32_t many_times_stamina = 0; // how often the stamina is paid by those who do without the item
    FIELDS(item_id, event_type, event_group_id, name_id, text_id, ability_id01, ability_id02, ability_id03,
           ability_id04, ability_id05, release_flag, begin_date, end_date, item_disable_flag, num_limit, exchange_zeny,
           many_times_stamina)
};

/// A title that players show beside their names.
struct item_honor : MasterRow<ItemGroup, item_honor> {
    std::int32_t item_id = 0;
    std::int32_t frame_id = 0; // its tens are the class of the frame
    std::int32_t exchange_item_type = 0, exchange_item_id = 0, exchange_item_num = 0;
    std::int16_t item_disable_flag = 0, release_flag = 0;
    FIELDS(item_id, frame_id, exchange_item_type, exchange_item_id, exchange_item_num, item_disable_flag, release_flag)
};

/// Everything that a player can own.
struct ItemGroup
    : MasterGroup<3, equipment_ability_table, equipment_unlock, item_category, item_equipment, item_gasha_ticket,
                  item_medal, item_shard, item_skipticket, item_get_correlation, item_general, vip_master, vip_reward,
                  item_charaexp_material, item_equipment_base_status, item_generic_material, item_stamina_recover,
                  item_equipment_composition, item_equipment_decomposition, item_equip_enhance_stone,
                  item_assist_phrase, set_effect_master, item_event_point, item_event_special, item_honor> {};
