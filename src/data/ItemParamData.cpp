/*
 * Writes an item amount as one line of text, without the id of the piece.
 */
#include "data/ItemParamData.hpp"

#include "engine/format/Format.hpp"
#include "protocol/api/ItemCategory.hpp"

std::string ItemParamData::ToString() const {
    return Format("Type : {0} ID : {1} count : {2}",
                  {master::ItemCategory::NameOf(itemType), std::int64_t(itemId), std::int64_t(count)});
}
