#include "devtools/WayFinder.hpp"

#include <algorithm>
#include <deque>
#include <set>

/// What has just appeared comes first: it's what the last press was for.
void WayFinder::See(const std::string& screen, std::vector<std::string> buttons) {
    std::vector<std::string>& before = screens[screen].buttons;
    std::ranges::stable_partition(buttons,
                                  [&before](const std::string& button) { return !std::ranges::count(before, button); });
    before = std::move(buttons);
}

void WayFinder::Learn(const std::string& screen, const std::string& button, const std::string& reached) {
    screens[screen].ways[button] = reached;
}

void WayFinder::Expect(const std::string& screen, const std::string& button, const std::string& reached) {
    screens[screen].ways.try_emplace(button, reached);
}

std::string WayFinder::Next(const std::string& screen) const {
    struct Place {
        std::string screen, firstButton;
    };
    std::deque<Place> places{{screen, {}}};
    std::set<std::string> visited{screen};
    for (; !places.empty(); places.pop_front()) {
        const Place& place = places.front();
        const auto known = screens.find(place.screen);
        if (known == screens.end())
            continue;
        for (const std::string& button : known->second.buttons) {
            const std::string& first = place.firstButton.empty() ? button : place.firstButton;
            const auto way = known->second.ways.find(button);
            if (way == known->second.ways.end())
                return first;
            if (visited.insert(way->second).second)
                places.push_back({way->second, first});
        }
    }
    return {};
}
