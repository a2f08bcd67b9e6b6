#pragma once

#include "assets/holders/HolderBase.hpp"
#include "engine/format/Format.hpp"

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

/// Holds the guides that the player has read since the title.
class TutorialHolder : public HolderBase {
public:
    FIELDS()

    /// The flag is the one that remembers that it was read.
    void AddGuide(std::int32_t flag, Callback onFinish) {
        constexpr std::int32_t RANK_EVENT = 17;
        const std::string name = flag == RANK_EVENT ? "ranking" : Format("{0:D2}", {flag - 1});
        Load(0, flag, SourceOf<TutorialGuide>("ui/texture/localize/tutorial/" + name), std::move(onFinish));
    }
    /// Absent when it isn't held.
    std::shared_ptr<const TutorialGuide> GetGuide(std::int32_t flag) const { return Get<TutorialGuide>(0, flag).Get(); }
};
