#include "standin/Player.hpp"

namespace StandIn {

Json Player::ToJson() const {
    std::map<std::string, Json> all = stored;
    for (const auto& [type, kept] : states)
        if (kept.store)
            all[kept.name] = kept.store(kept.state);
    return Store(all);
}

void Player::FromJson(const Json& json) {
    std::erase_if(states, [](const auto& entry) { return entry.second.store != nullptr; });
    Restore(json, stored);
}

}
