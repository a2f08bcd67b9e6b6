#include "protocol/api/ItemCategory.hpp"
#include "review/Review.hpp"

#include <regex>

using master::ItemCategory;

namespace {

/// "item1_category_id" stands beside "item1_id", "material_item_type2" beside "material_item_id2".
const std::string& IdBeside(const std::string& column) {
    static std::map<std::string, std::string> known;
    static const std::regex category(R"((.*?(?:item|material)\d*)_(?:item_category|category_id|category|type)(\d*))");
    const auto [found, isNew] = known.try_emplace(column);
    std::smatch parts;
    if (isNew && std::regex_match(column, parts, category))
        found->second = parts.str(1) + "_id" + parts.str(2);
    return found->second;
}

}

const std::map<std::int64_t, std::string>& ItemTables() {
    static const std::map<std::int64_t, std::string> tables{{ItemCategory::SHARD, "item_shard"},
                                                            {ItemCategory::EQUIPMENT, "item_equipment"},
                                                            {ItemCategory::EXCHANGE, "item_medal"},
                                                            {ItemCategory::GASHA_TICKET, "item_gasha_ticket"},
                                                            {ItemCategory::SKIP_TICKET, "item_skipticket"},
                                                            {ItemCategory::GENERAL, "item_general"},
                                                            {ItemCategory::GENERIC_MATERIAL, "item_generic_material"},
                                                            {ItemCategory::EXP, "item_charaexp_material"},
                                                            {ItemCategory::EQUIP_STONE, "item_equip_enhance_stone"},
                                                            {ItemCategory::STAMINA_RECOVER, "item_stamina_recover"},
                                                            {ItemCategory::ASSIST_PHRASE, "item_assist_phrase"},
                                                            {ItemCategory::EVENT_POINT, "item_event_point"},
                                                            {ItemCategory::HONOR, "item_honor"},
                                                            {ItemCategory::EVENT_SPECIAL_ITEM, "item_event_special"}};
    return tables;
}

void Review::ForEachItem(const UseItem& use) const {
    ForEachRow([&use](const std::string& table, const JsonObject& cells, const Row& row) {
        for (std::size_t i = 0; i < cells.Names().size(); i++) {
            const auto* const category = cells.Values()[i].As<std::int64_t>();
            if (const Json* const id = category && *category > 0 ? cells.Find(IdBeside(cells.Names()[i])) : nullptr)
                use(table + "." + cells.Names()[i], *category, *id->As<std::int64_t>(), row);
        }
    });
}

void CheckItems(Review& review) {
    review.ForEachItem([&](const std::string& column, std::int64_t category, std::int64_t id, const Review::Row& row) {
        review.ExpectId(category, "item_category", Review::PlaceOf(row, column));
        if (const auto table = ItemTables().find(category); table != ItemTables().end())
            review.ExpectId(id, table->second, Review::PlaceOf(row, IdBeside(column)));
        review.Expect(!column.starts_with("equipment_unlock.") || category == ItemCategory::GENERIC_MATERIAL,
                      Review::PlaceOf(row, column), "equipment is unlocked with materials");
    });
}
