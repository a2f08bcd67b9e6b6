#include "engine/ui/Toggle.hpp"

#include "engine/core/Scene.hpp"

#include <algorithm>

std::vector<Ref<Toggle>> ToggleSet::OthersThan(const Toggle& toggle) const {
    std::vector<Ref<Toggle>> others;
    for (Toggle* const other : GetGameObject().GetScene().Root().GetInChildren<Toggle>(true))
        if (other != &toggle && other->group.Get() == this)
            others.emplace_back(other);
    return others;
}

bool ToggleSet::IsAnyOtherOn(const Toggle& toggle) const {
    return std::ranges::any_of(OthersThan(toggle), [](const Ref<Toggle>& other) { return other->IsOn(); });
}

void ToggleSet::SwitchOffOthers(const Toggle& toggle) const {
    for (const Ref<Toggle>& other : OthersThan(toggle))
        if (other) // what the one before it called may have ended it
            other->SetIsOn(false);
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
