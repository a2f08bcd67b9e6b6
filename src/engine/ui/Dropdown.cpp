#include "engine/ui/Dropdown.hpp"

#include <algorithm>

void Dropdown::Start() {
    list->SetActive(false);
    SetValue(value);
}

void Dropdown::SetValue(int newValue) {
    value = std::clamp(newValue, 0, std::max(static_cast<int>(options.size()) - 1, 0));
    captionText->text = options.empty() ? "" : options[static_cast<std::size_t>(value)];
}

void Dropdown::OnPointerClick(const PointerEvent&) {
    if (!IsInteractable())
        return;
    if (IsOpen())
        return list->SetActive(false);
    list->SetActive(true);
    int option = 0;
    rows.Show(optionText, options, [&](Text& row, const std::string& text) {
        row.text = text;
        Button* const present = row.GetGameObject().Get<Button>();
        Button& button = present ? *present : row.GetGameObject().Add<Button>();
        button.onClick.RemoveAll();
        button.onClick.Add(Bound(this, [this, option] { Choose(option); }));
        option++;
    });
}

void Dropdown::Choose(int option) {
    list->SetActive(false);
    const bool isNew = option != value;
    SetValue(option);
    if (isNew)
        onValueChanged(value);
}
