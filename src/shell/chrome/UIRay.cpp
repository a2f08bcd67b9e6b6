#include "shell/chrome/UIRay.hpp"

#include "shell/chrome/CanvasOrder.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

void UIRay::MadeUp() {
    UIPanel::MadeUp();
    panelObject->Add<Image>().color.a = 0;
}

void UIRay::Active() {
    holds.push_back(SceneRoot::Instance()->TopOrder() + CanvasOrder::INPUT_BLOCKER);
    Place();
}

void UIRay::Disable(bool isForce) {
    if (isForce)
        holds.clear();
    else if (holds.empty())
        Log("input blocker", "不正な無効命令"); // after a release by force
    else
        holds.pop_back();
    Place();
}

int UIRay::Order() const {
    return holds.empty() ? 0 : std::ranges::max(holds);
}

void UIRay::Place() {
    SetDisplay(IsBlocking());
    SetCanvasOrder(Order());
}

InputHold::InputHold() {
    GeneralRoot::Instance()->GetUIRay()->Active();
}

InputHold::~InputHold() {
    Guard("input hold", [] { GeneralRoot::Instance()->GetUIRay()->Disable(); });
}
