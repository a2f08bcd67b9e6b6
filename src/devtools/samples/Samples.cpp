#include "devtools/samples/Samples.hpp"

#include <numeric>

void LimitedInfiniteScrollTest::SetUpScene() {
    SceneBase::SetUpScene();
    Show(ITEM_PAGE, true);
}

/// So many rows, and the button behind them.
void LimitedInfiniteScrollTest::Show(int count, bool isPositionReset) {
    std::vector<int> numbers(std::size_t(count) + 1);
    std::iota(numbers.begin(), numbers.end(), 0);
    infiniteScroll->Show<LimitedInfiniteScrollTestItem>(
        std::move(numbers),
        [this, count](LimitedInfiniteScrollTestItem& row, int number) {
            row.text->SetText(number < count ? std::to_string(number) : "");
            row.nextButton->GetGameObject().SetActive(number == count);
            row.nextButton->AddOnClickEvent(Bound(this, [this, count] { Show(count + ITEM_PAGE, false); }));
        },
        isPositionReset);
}
