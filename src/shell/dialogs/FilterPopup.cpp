#include "shell/dialogs/FilterPopup.hpp"

void FilterPopup::BeforeLoad(Callback loadEvent) {
    for (std::size_t group = 0; group < ButtonField.size(); group++) {
        ButtonField[group].flags = group < loadFlags.size() ? loadFlags[group] : 0;
        for (std::size_t button = 0; button < ButtonField[group].Buttons.size(); button++) {
            ButtonField[group].Buttons[button]->AddOnClickEvent(
                Bound(this, [this, group, button] { Flip(group, button); }));
            Show(group, button);
        }
    }
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void FilterPopup::Flip(std::size_t group, std::size_t button) {
    ButtonField[group].flags ^= static_cast<std::uint8_t>(1u << button);
    Show(group, button);
}

void FilterPopup::Show(std::size_t group, std::size_t button) {
    const bool isOff = (ButtonField[group].flags >> button & 1) != 0;
    ButtonField[group].Buttons[button]->SetIsEnable(!isOff);
}

void FilterPopup::OnChange() {
    std::vector<std::uint8_t> flags;
    for (const ButtonGroup& group : ButtonField)
        flags.push_back(group.flags);
    loadFlags.resize(flags.size());
    if (flags != loadFlags) // else he would lose his place in the list
        onButtonFinish = Free([save = saveFunc, flags] { save(flags); });
}
