#include "scenes/tour/TourScreen.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"

void TourScreen::SetUpScene() {
    SceneBase::SetUpScene();
    if (backSceneTag.empty() && ActiveScene().Get() == this)
        backSceneTag = nextTag;
}

void TourScreen::OnNext() {
    TapTo(nextTag, {}, {}, SceneChangeProductionType::Fade);
}

void TourScreen::OnAsk() {
    const Callback onYes = Bound(this, [this] { OnNext(); });
    OpenDialog<CommonDialog>([onYes](CommonDialog& dialog) { dialog.SetupYesNo(Localized("TOU_0005"), onYes); });
}
