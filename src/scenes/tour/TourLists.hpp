#pragma once

#include "scenes/tour/TourPage.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/DotPagenation.hpp"
#include "shell/widgets/FixedScrollRect.hpp"

/// A card that is turned to.
class TourCard : public IconBase {
public:
    Ref<Image> picture;
    FIELDS_OF(IconBase, picture)
};

/// A row of the long list, which says its number when it is tapped.
class TourRow : public IconBase {
public:
    Ref<ButtonExpansion> button;
    Ref<TextExpansion> words;
    FIELDS_OF(IconBase, button, words)
};

/// Cards that are turned one by one, and a list of thousands that may change at any time.
class TourLists : public TourPage {
public:
    Ref<FixedScrollRect> turner;
    Ref<IconScrollList> cards;
    Ref<DotPagenation> dots;
    Ref<ButtonExpansion> back, next;
    Ref<ScrollRect> scroll;
    Ref<IconScrollList> rows;
    Ref<ButtonExpansion> fewer, more;
    std::vector<std::string> pictures;
    FIELDS_OF(TourPage, turner, cards, dots, back, next, scroll, rows, fewer, more, pictures)
    OPERATIONS_OF(TourPage, OnFewer, OnMore)

    void SetUpScene() override;
    void OnFewer() { ShowRows(rows->iconMax / 2); }
    void OnMore() { ShowRows(rows->iconMax * 2 + 1); }

private:
    void ShowRows(int count);
    void FillRows(int count);
};
