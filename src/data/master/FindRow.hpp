#pragma once

#include "data/master/MasterTable.hpp"

#include <algorithm>

/// The first row with this value in a column, such as `&story_train::category_id`; nothing when there is none.
template <class Row, class Column, class Value>
std::shared_ptr<const Row> FindRow(Column Row::* column, const Value& value) {
    const MasterRows<Row> rows = Row::data();
    return rows.Hold(std::ranges::find(rows, value, column));
}
