#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

// Lists of ids that remember what the player has seen.

namespace Saved {

inline bool Contains(const std::vector<std::int32_t>& ids, std::int32_t id) {
    return std::ranges::find(ids, id) != ids.end();
}

/// False when the list has the id already.
inline bool AddOnce(std::vector<std::int32_t>& ids, std::int32_t id) {
    if (Contains(ids, id))
        return false;
    ids.push_back(id);
    return true;
}

inline void RemoveFirst(std::vector<std::int32_t>& ids, std::int32_t id) {
    if (const auto found = std::ranges::find(ids, id); found != ids.end())
        ids.erase(found);
}

}
