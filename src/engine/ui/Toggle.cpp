#include "engine/ui/Toggle.hpp"

#include <algorithm>

bool ToggleChoice::IsAnyOtherOn(const Toggle& toggle) const {
    return std::ranges::any_of(
        toggles, [&](const Ref<Toggle>& other) { return other && other.Get() != &toggle && other->IsOn(); });
}

void ToggleChoice::SwitchOffOthers(const Toggle& toggle) {
    const std::vector<Ref<Toggle>> copy = toggles;
    for (const Ref<Toggle>& other : copy)
        if (other && other.Get() != &toggle)
            other->SetIsOn(false);
}

void Toggle::Awake() {
    if (group)
        group->Add(*this);
    ShowMark();
}

void Toggle::SetIsOn(bool value) {
    const bool mustStayOn = !value && group && !group->allowSwitchOff && !group->IsAnyOtherOn(*this);
    if (isOn == value || mustStayOn)
        return;
    isOn = value;
    ShowMark();
    if (isOn && group)
        group->SwitchOffOthers(*this);
    onValueChanged(isOn);
}

void Toggle::OnPointerClick(const PointerEvent&) {
    if (IsInteractable())
        SetIsOn(!isOn);
}

void Toggle::ShowMark() const {
    if (mark)
        mark->SetActive(isOn);
}
