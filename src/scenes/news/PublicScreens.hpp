#pragma once

#include <algorithm>
#include <array>
#include <string_view>

/// Screens to which the server's news and banners may lead. Any other name opens nothing.
inline bool IsPublicScreen(std::string_view sceneTag) {
    constexpr std::array<std::string_view, 10> TAGS{"StoryTop",        "OnlineBattleTop",   "RankEventTop", "GachaTop",
                                                    "PresentBoxScene", "MissionSelect",     "CharacterTop", "Shop",
                                                    "StoryEventList",  "ExchangeShopSelect"};
    return std::ranges::find(TAGS, sceneTag) != TAGS.end();
}
