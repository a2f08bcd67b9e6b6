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
        if (const auto table = ItemCategory::Tables().find(category); table != ItemCategory::Tables().end())
            review.ExpectId(id, table->second, Review::PlaceOf(row, IdBeside(column)));
        review.Expect(category != ItemCategory::MISSION_POINT, Review::PlaceOf(row, column),
                      "only missions bring their points");
        review.Expect(!column.starts_with("equipment_unlock.") || category == ItemCategory::GENERIC_MATERIAL,
                      Review::PlaceOf(row, column), "equipment is unlocked with materials");
    });
}
