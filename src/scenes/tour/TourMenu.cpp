#include "scenes/tour/TourMenu.hpp"

#include "data/texts/LanguageMasterData.hpp"

void TourMenu::SetUpScene() {
    TourPage::SetUpScene();
    logo->sprite = sprites->LogoText().Name();
    ticker->Active(*this);
}

void TourMenu::DoneStart() {
    TourPage::DoneStart();
    ticker->Play(Localized("TOU_0010"));
}

void TourMenu::Dispose() {
    ticker->Dispose(SceneTag());
    TourPage::Dispose();
}
