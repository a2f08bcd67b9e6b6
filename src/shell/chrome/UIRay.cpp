#include "shell/chrome/UIRay.hpp"

#include "shell/chrome/CanvasOrder.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/SceneRoot.hpp"

void UIRay::MadeUp() {
    UIPanel::MadeUp();
    panelObject->Add<Image>().color.a = 0;
}

void UIRay::Place() {
    SetDisplay(IsBlocking());
    SetCanvasOrder(Order());
}

InputHold::InputHold() : ray(GeneralRoot::Instance()->GetUIRay()), place(ray->holds.end()) {
    CoverAll();
}

void InputHold::CoverUpTo(const SceneBase& scene) {
    Place(scene.CanvasOrder());
}

/// But an error dialog: the holder may wait for the request that waits for its answer.
void InputHold::CoverAll() {
    const SceneRoot& root = *SceneRoot::Instance();
    const Ref<SceneBase> top = root.PiledScene();
    const bool isError = top && top->SceneTag() == CommonDialog::ERROR_TAG;
    Place(isError ? top->CanvasOrder() - CanvasOrder::NEXT_SCENE : root.TopOrder());
}

void InputHold::Place(int order) {
    if (place != ray->holds.end())
        ray->holds.erase(place);
    place = ray->holds.insert(order + CanvasOrder::INPUT_BLOCKER);
    ray->Place();
}

InputHold::~InputHold() {
    if (!ray)
        return; // the game ends
    ray->holds.erase(place);
    Guard("input hold", [this] { ray->Place(); });
}
