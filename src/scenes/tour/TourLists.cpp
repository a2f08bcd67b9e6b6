#include "scenes/tour/TourLists.hpp"

#include "data/texts/LanguageMasterData.hpp"

#include <numeric>

void TourLists::SetUpScene() {
    TourPage::SetUpScene();
    cards->Show<TourCard>(pictures, [](TourCard& card, const std::string& sprite) { card.picture->sprite = sprite; });
    cards->SetPageChangeEvent(Bound(this, [this] { dots->SetPageNumber(cards->Page()); }));
    dots->Setup(cards->Page(), cards->iconMax);
    FillRows(rows->iconMax);
}

void TourLists::ShowRows(int count) {
    constexpr int MOST = 100'000;
    FillRows(std::min(count, MOST));
    Say("TOU_0212", {rows->iconMax});
}

void TourLists::FillRows(int count) {
    std::vector<int> entries(static_cast<std::size_t>(count));
    std::iota(entries.begin(), entries.end(), 1);
    const auto show = [this](TourRow& row, int entry) {
        row.words->SetText(Localized("TOU_0211", {entry}));
        row.button->AddOnClickEvent(Bound(this, [this, entry] { Say("TOU_0211", {entry}); }));
    };
    rows->Show<TourRow>(std::move(entries), show, false);
}
