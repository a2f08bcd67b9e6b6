#pragma once

#include <algorithm>
#include <array>
#include <string_view>

/// Screens to which the server's news and banners may lead: a player's own, which need no more than their name, and no
/// other screen below them. Any
/// other name opens nothing.
inline bool IsPublicScreen(std::string_view sceneTag) {
    constexpr std::array<std::string_view, 17> TAGS{"StoryTop",
                                                    "StoryEventList",
                                                    "RankEventTop",
                                                    "OnlineBattleTop",
                                                    "OnlineRankingTop",
                                                    "OnlineBattleHistory",
                                                    "FriendBattleTop",
                                                    "FriendList",
                                                    "CharacterTop",
                                                    "CharacterListScene",
                                                    "GachaTop",
                                                    "Shop",
                                                    "ExchangeShopSelect",
                                                    "ExchangeShopListAll",
                                                    "ItemBoxCategoryList",
                                                    "MissionSelect",
                                                    "PresentBoxScene"};
    return std::ranges::find(TAGS, sceneTag) != TAGS.end();
}
