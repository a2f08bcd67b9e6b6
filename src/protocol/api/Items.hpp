#pragma once

#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

/// Items of one kind.
struct Item {
    std::int16_t categoryId = 0;
    std::int32_t itemId = 0, itemCount = 0;
    FIELDS(categoryId, itemId, itemCount)
};

/// A change of the player's holdings: `itemNum` is held afterwards, `itemVar` was granted, `realVar` was added.
struct ItemIns {
    std::int64_t insId = 0;
    std::int16_t itemType = 0;
    std::int32_t itemId = 0, itemNum = 0, itemVar = 0, realVar = 0;
    FIELDS(insId, itemType, itemId, itemNum, itemVar, realVar)
};

/// Items held, of a category that the message implies.
struct UserItem {
    std::int32_t itemId = 0, itemNum = 0;
    FIELDS(itemId, itemNum)
};

/// Items held, with their category.
struct UserItemWT {
    std::uint8_t itemType = 0;
    std::int32_t itemId = 0, itemNum = 0;
    FIELDS(itemType, itemId, itemNum)
};

}
