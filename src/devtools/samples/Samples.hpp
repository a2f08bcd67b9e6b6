#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TextExpansion.hpp"

// The smallest screens that use one thing each: to begin from, and to see what a change of that thing does.

/// A row with its number, or the button for more of them.
class LimitedInfiniteScrollTestItem : public IconBase {
public:
    Ref<TextExpansion> text;
    Ref<ButtonExpansion> nextButton;
    FIELDS_OF(IconBase, text, nextButton)
};

/// A list that grows page by page, without an end. It stays where it is meanwhile.
class LimitedInfiniteScrollTest : public SceneBase {
public:
    static constexpr const char* TAG = "LimitedInfiniteScrollTest";
    static constexpr int ITEM_PAGE = 30;

    Ref<IconScrollList> infiniteScroll;
    FIELDS_OF(SceneBase, infiniteScroll)

    void SetUpScene() override;

private:
    void Show(int count, bool isPositionReset);
};

/// A screen of the kind that lies over another one without header and footer, and closes itself.
class CharaInfoTest : public SceneBase {
public:
    static constexpr const char* TAG = "CharaInfoTest";

    FIELDS_OF(SceneBase)
    OPERATIONS(onPush)

    void onPush() { SceneCloseAction(); }
};
