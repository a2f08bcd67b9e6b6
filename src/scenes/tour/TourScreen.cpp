#include "scenes/tour/TourScreen.hpp"

#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/SceneRoot.hpp"

void TourScreen::OnNext() {
    SceneRoot::Instance()->ChangeInstantScene(nextTag, {}, {}, SceneRoot::SceneChangeProductionType::Fade);
}

void TourScreen::OnAsk() {
    const Callback onYes = Bound(this, [this] { OnNext(); });
    const Callback onLoad = Free([onYes] { CommonDialog::OnTop().SetupYesNo("Go on?", onYes, {}); });
    SceneRoot::Instance()->OpenScene(CommonDialog::TAG, onLoad);
}
