#pragma once

#include "data/master/MasterRow.hpp"

#include <tuple>

/// Tables that are downloaded, stored and loaded together. The position is the group's place in the list of all groups.
template <std::size_t GROUP_POSITION, class... Rows>
struct MasterGroup {
    static constexpr std::size_t POSITION = GROUP_POSITION;

    std::tuple<MasterTable<Rows>...> tables;

    template <class Row>
    const MasterTable<Row>& Table() const {
        return std::get<MasterTable<Row>>(tables);
    }
};
