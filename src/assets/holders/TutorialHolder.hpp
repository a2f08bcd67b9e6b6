#pragma once

#include "assets/holders/DataHolder.hpp"

/// What a part of the game says of itself: pages of icons, one leading to the next, and a text.
class TutorialGuide : public DataAsset {
public:
    struct Page {
        std::vector<std::string> icons;
        std::string text; // by its id
        FIELDS(icons, text)
    };
    std::string title;
    std::vector<Page> pages;
    FIELDS(title, pages)
};

/// Holds the guides that the player has read since the title, by the flags that remember it.
class TutorialHolder : public DataHolder<TutorialGuide> {
    std::string PathOf(std::int32_t flag) const override {
        constexpr std::int32_t RANK_EVENT = 17;
        return "ui/texture/localize/tutorial/" + (flag == RANK_EVENT ? "ranking" : Format("{0:D2}", {flag - 1}));
    }
};
