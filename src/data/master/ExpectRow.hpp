#pragma once

#include "engine/format/Format.hpp"

#include <memory>
#include <stdexcept>

/// The first row of this id. Throws the text, with the id for {0}, when there is none.
template <class Row>
std::shared_ptr<const Row> ExpectRow(std::int32_t id, std::string_view error) {
    if (auto row = Row::GetData(id))
        return row;
    throw std::runtime_error(Format(error, {id}));
}
