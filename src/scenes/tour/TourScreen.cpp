#include "scenes/tour/TourScreen.hpp"

#include "assets/LanguageMasterData.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/OpenDialog.hpp"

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
    OpenDialog<CommonDialog>([onYes](CommonDialog& dialog) {
        dialog.SetupYesNo(LanguageMasterData::GetLocalizeText("TOU_0005"), onYes, {});
    });
}
