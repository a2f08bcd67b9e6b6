#pragma once

#include "protocol/messages/social/PresentMessages.hpp"

namespace StandIn {

/// What waits for a player in his box. Everything comes here that a reply has no room for.
struct Presents {
    std::vector<Zephyk::Api::PresentBox> waiting, taken; // the newest first

    void Add(const Zephyk::Api::Item& item);

private:
    std::int64_t lastId = 0;
};

}
