#include "shell/chrome/UIRay.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

void UIRay::MadeUp() {
    UIPanel::MadeUp();
    panelObject->Add<Image>();
    panelObject->GetTransform().Stretch();
}

void UIRay::Active() {
    holds.push_back(SceneRoot::Instance()->TopOrder() + 1);
    Place();
}

void UIRay::Disable(bool force) {
    if (force)
        holds.clear();
    else if (holds.empty())
        Log("input blocker", "release without a hold"); // after a release by force
    else
        holds.pop_back();
    Place();
}

int UIRay::Order() const {
    return holds.empty() ? 0 : std::ranges::max(holds);
}

void UIRay::Place() {
    SetDisplay(IsBlocking());
    GetGameObject().Get<Canvas>()->order = Order();
}

InputHold::InputHold() {
    GeneralRoot::Instance()->ray->Active();
}

InputHold::~InputHold() {
    Guard("input hold", [] { GeneralRoot::Instance()->ray->Disable(); });
}
