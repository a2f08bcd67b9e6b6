/*
 * Pairs each group's type name with a function that reads that group and returns it without its
 * type. PositionOf turns a file name back into the index that the other calls use.
 */
#include "data/master/OriginalMasterData.hpp"

#include "data/master/MasterGroups.hpp"
#include "data/master/MasterReader.hpp"

#include <algorithm>
#include <stdexcept>

namespace {

using Group = OriginalMasterData::Group;
using GroupType = OriginalMasterData::GroupType;

template <class... Groups>
std::array<GroupType, sizeof...(Groups)> TypesOf(std::type_identity<std::tuple<Groups...>>) {
    // Entries go by POSITION, not by place in the tuple, so a position used twice would leave
    // another entry without a reader.
    std::array<GroupType, sizeof...(Groups)> types;
    ((types[Groups::POSITION] = {TypeName(typeid(Groups)),
                                 [](std::string_view text) -> Group { return MasterReader::ReadGroup<Groups>(text); }}),
     ...);
    return types;
}

}

// Compiles only while GROUP_COUNT equals the number of groups in MasterGroups.
const std::array<GroupType, OriginalMasterData::GROUP_COUNT>& OriginalMasterData::GroupTypes() {
    static const auto types = TypesOf(std::type_identity<MasterGroups>());
    return types;
}

std::size_t OriginalMasterData::PositionOf(std::string_view file) {
    const auto& types = GroupTypes();
    const auto found = std::ranges::find(types, file, &GroupType::file);
    if (found == types.end())
        throw std::invalid_argument("no master group " + std::string(file));
    return std::size_t(found - types.begin());
}
