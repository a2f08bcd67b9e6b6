#pragma once

#include <array>

/// Tags that are named in several places.
struct Define {
    static constexpr const char* initialLoadSceneTag = "InitialLoad";
    static constexpr const char* titleSceneTag = "Title";
    static constexpr const char* logoSceneTag = "Logo";
    static constexpr const char* homeSceneTag = "Home";
    static constexpr const char* tilteLoadSceneTag = "AfterTitleLoad";
    static constexpr const char* battleLoadSceneTag = "BeforeBattleLoad";
    static constexpr std::array footerTags{"Scene1", "Scene2", "IconScrollTest", "Scene4", "Scene5"};
};

struct TextDefine {
    /// The battle's speeds, the slowest first.
    static constexpr std::array SpSpeedTexts{"すごくおそい", "おそい", "ふつう", "はやい", "すごくはやい"};
};
