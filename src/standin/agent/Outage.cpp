#include "standin/agent/Outage.hpp"

#include "standin/World.hpp"
#include "standin/agent/StoneShop.hpp"
#include "standin/agent/Story.hpp"

#include <ranges>

namespace StandIn {

void GoOnAfterOutage(World& world, std::int64_t since) {
    const std::int64_t lost = world.Now() - since;
    const auto prolong = [since, lost](std::int64_t& end) { end += end > since ? lost : 0; };
    for (Player& player : std::views::values(world.Players())) {
        for (auto& category : std::views::values(player.Get<Story>().trainCategories))
            prolong(category.ExpireDate);
        for (StoneShop::Pass& pass : std::views::values(player.Get<StoneShop>().passes))
            prolong(pass.end);
    }
}

}
