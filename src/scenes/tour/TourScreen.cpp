#include "scenes/tour/TourScreen.hpp"

#include "assets/LanguageMasterData.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/SceneRoot.hpp"

void TourScreen::DoneStart() {
    SceneBase::DoneStart();
    if (SceneRoot::Instance()->CurrentScene().Get() == this && !SceneRoot::Instance()->PiledScene())
        GeneralRoot::Instance()->GetUIBackButton()->CallSetting(backTag.empty() ? nextTag : backTag, {}, {},
                                                                SceneRoot::SceneChangeProductionType::Fade);
}

void TourScreen::OnNext() {
    SceneRoot::Instance()->ChangeInstantScene(nextTag, {}, {}, SceneRoot::SceneChangeProductionType::Fade);
}

void TourScreen::OnAsk() {
    const Callback onYes = Bound(this, [this] { OnNext(); });
    const Callback onLoad =
        Free([onYes] { CommonDialog::OnTop().SetupYesNo(LanguageMasterData::GetLocalizeText("TOU_0005"), onYes, {}); });
    SceneRoot::Instance()->OpenScene(CommonDialog::TAG, onLoad);
}
