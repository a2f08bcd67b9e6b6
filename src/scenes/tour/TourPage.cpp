#include "scenes/tour/TourPage.hpp"

#include "assets/LanguageMasterData.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"

void TourPage::SetUpScene() {
    SceneBase::SetUpScene();
    if (said)
        Say("TOU_0100");
}

void TourPage::DoneStart() {
    SceneBase::DoneStart();
    if (SceneTag() != MENU_TAG)
        GeneralRoot::Instance()->GetUIBackButton()->CallSetting(MENU_TAG, {}, {},
                                                                SceneRoot::SceneChangeProductionType::Fade);
}

void TourPage::OnOpen(const std::string& tag) {
    SceneRoot::Instance()->ChangeInstantScene(tag, {}, {}, SceneRoot::SceneChangeProductionType::Fade);
}

void TourPage::Say(const std::string& textId, const std::vector<FormatValue>& arguments) {
    said->SetText(LanguageMasterData::GetLocalizeText(textId, arguments));
}
