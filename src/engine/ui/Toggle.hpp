#pragma once

#include "engine/core/GameObject.hpp"
#include "engine/ui/Control.hpp"

class Toggle;

/// Of its toggles at most one is on; exactly one unless all may be off.
class ToggleSet : public ToolkitComponent {
public:
    bool allowSwitchOff = false;
    FIELDS(allowSwitchOff)

    bool IsAnyOtherOn(const Toggle& toggle) const;
    void SwitchOffOthers(const Toggle& toggle) const;

private:
    /// In the same scene, shown or not.
    std::vector<Ref<Toggle>> OthersThan(const Toggle& toggle) const;
};

class Toggle : public Control, public PointerClickHandler {
public:
    Maybe<GameObject> mark; // shown while it is on
    Maybe<ToggleSet> group;
    EventOf<bool> onValueChanged;
    FIELDS_OF(Control, isOn, mark, group, onValueChanged)

    void Awake() override { ShowMark(); }
    bool IsOn() const { return isOn; }

    /// Raises the event when it changes something.
    void SetIsOn(bool value);
    void OnPointerClick(const PointerEvent&) override;

private:
    void ShowMark() const;

    bool isOn = false;
};
