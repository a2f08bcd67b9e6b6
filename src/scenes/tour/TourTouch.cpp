#include "scenes/tour/TourTouch.hpp"

void TourTouch::SetUpScene() {
    TourPage::SetUpScene();
    ShowCard(1);
    cursor->SetActive(true);
    pinch->SetActive(true);
}

void TourTouch::Dispose() {
    pinch->SetActive(false); // the others are made for one finger
    TourPage::Dispose();
}

void TourTouch::OnGesture(const std::string& nameId) {
    Say(nameId);
    if (nameId == "TOU_0131")
        cursor->SetActive(!cursor->IsActive());
}

void TourTouch::ShowCard(int value) {
    constexpr int CARDS = 5;
    number = (value + CARDS - 1) % CARDS + 1;
    cardText->SetText(std::to_string(number));
}
