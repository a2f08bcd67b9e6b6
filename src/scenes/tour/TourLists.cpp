#include "scenes/tour/TourLists.hpp"

#include "data/texts/LanguageMasterData.hpp"

void TourCard::UpdateItem(int index) {
    picture->sprite = GetGameObject().GetInParent<TourLists>()->pictures.at(static_cast<std::size_t>(index));
}

void TourRow::UpdateItem(int index) {
    entry = index + 1;
    words->SetText(Localized("TOU_0211", {entry}));
}

void TourRow::OnTap() {
    GetGameObject().GetInParent<TourLists>()->SayEntry(entry);
}

void TourLists::SetUpScene() {
    TourPage::SetUpScene();
    cards->IconSetting(static_cast<int>(pictures.size()));
    cards->Initialize();
    cards->SetPageChangeEvent(Bound(this, [this] { dots->SetPageNumber(cards->Page()); }));
    dots->Setup(cards->Page(), cards->iconMax);
    rows->Initialize();
}

void TourLists::SayEntry(int entry) {
    Say("TOU_0211", {entry});
}

void TourLists::ShowRows(int count) {
    constexpr int MOST = 100'000;
    rows->IconSetting(std::min(count, MOST));
    rows->ItemSetup(false);
    Say("TOU_0212", {rows->iconMax});
}
