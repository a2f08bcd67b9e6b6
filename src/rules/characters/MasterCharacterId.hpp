#pragma once

#include "engine/assets/DataAsset.hpp"

#include <algorithm>

/// What designers call the characters whose ids their data holds.
class MasterCharacterId : public DataAsset {
public:
    struct Info {
        std::int32_t id = 0;
        std::string defineName;
        FIELDS(id, defineName)
    };
    std::vector<Info> info;
    FIELDS(info)

    /// An empty entry when there is none, or more than one.
    Info GetCharacter(std::int32_t id) const {
        return std::ranges::count(info, id, &Info::id) == 1 ? *std::ranges::find(info, id, &Info::id) : Info();
    }
    std::string GetDefineName(std::int32_t id) const { return GetCharacter(id).defineName; }
};
