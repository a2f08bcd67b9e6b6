#pragma once

#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/social/PresentMessages.hpp"

namespace StandIn {

/// What waits for a player in his box. Everything comes here that a reply has no room for.
struct Presents {
    std::vector<Zephyk::Api::PresentBox> waiting, taken; // the newest first
    FIELDS(waiting, taken, lastId)

    /// The numbers of the texts that tell why something comes.
    enum class Reason : std::int32_t { Thanks = 13, NoRoom, Mission, Shop, Calendar };

    /// One with a limit goes by itself when its time is over.
    void Add(const Zephyk::Api::Item& item, Reason reason = Reason::Thanks, std::int64_t limitDate = 0);

    /// The limited ones that are still there, the first to go first, or the others.
    std::vector<Zephyk::Api::PresentBox> Of(bool isLimited, std::int64_t now) const;
    void Count(Zephyk::Api::NotificationStatus& status, std::int64_t now) const;

private:
    std::int64_t lastId = 0;
};

}
