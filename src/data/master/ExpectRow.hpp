#pragma once

#include "engine/format/Format.hpp"

#include <memory>
#include <stdexcept>

/// The row that was found for this id. Throws the text, with the id for {0}, when there is none.
template <class Row>
std::shared_ptr<const Row> ExpectRow(std::shared_ptr<const Row> row, std::int32_t id, std::string_view error) {
    if (row)
        return row;
    throw std::runtime_error(Format(error, {id}));
}

/// The first row of this id.
template <class Row>
std::shared_ptr<const Row> ExpectRow(std::int32_t id, std::string_view error) {
    return ExpectRow<Row>(Row::GetData(id), id, error);
}
