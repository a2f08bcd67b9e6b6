#include "scenes/tour/TourPage.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "shell/framework/OpenScenes.hpp"

void TourPage::SetUpScene() {
    SceneBase::SetUpScene();
    if (SceneTag() != MENU_TAG)
        backSceneTag = MENU_TAG;
    if (said)
        Say("TOU_0100");
}

void TourPage::OnOpen(const std::string& tag) {
    TapTo(tag, {}, {}, SceneChangeProductionType::Fade);
}

void TourPage::Say(const std::string& textId, const std::vector<FormatValue>& arguments) {
    said->SetText(Localized(textId, arguments));
}
