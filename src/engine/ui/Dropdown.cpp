#include "engine/ui/Dropdown.hpp"

#include "engine/Application.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/ContentSizeFitter.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/LineLayoutGroup.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "engine/ui/Surroundings.hpp"

#include <algorithm>

/// The list hangs below the field, as long as its options need.
void Dropdown::MadeUp() {
    Control::MadeUp();
    if (!list || !optionText)
        return;
    ScrollRect* const view = list->Get<ScrollRect>(); // where there may be many options
    optionText->GetGameObject().SetParent(view ? view->content->GetGameObject() : *list);
    Transform& place = list->GetTransform();
    const bool isPlaced = place.anchorMin != place.anchorMax || place.sizeDelta != Vector2();
    if (isPlaced || !list->Components().empty())
        return;
    place.anchorMin = {0, 0};
    place.anchorMax = {1, 0};
    place.pivot = {0.5f, 1};
    list->Add<Image>();
    list->Add<VerticalLayoutGroup>().childForceExpandWidth = true;
    list->Add<ContentSizeFitter>().verticalFit = FitMode::PreferredSize;
}

void Dropdown::Start() {
    Close();
    SetValue(value);
}

void Dropdown::SetValue(int newValue) {
    value = std::clamp(newValue, 0, std::max(static_cast<int>(options.size()) - 1, 0));
    captionText->text = options.empty() ? "" : options[static_cast<std::size_t>(value)];
}

void Dropdown::OnPointerClick(const PointerEvent&) {
    if (IsOpen())
        Close();
    else if (IsInteractable())
        Open();
}

void Dropdown::Update() {
    if (IsOpen() && Application::Current().GetEvents().IsTouchedOutside(GetGameObject()))
        Close();
}

void Dropdown::Open() {
    Canvas* const present = list->Get<Canvas>();
    Canvas& layer = present ? *present : list->Add<Canvas>();
    layer.order = Surroundings::Of(GetGameObject()).canvasOrder + 1;
    list->SetActive(true);
    int option = 0;
    rows.Show(optionText, options, [&](Text& row, const std::string& text) {
        row.text = text;
        Button* const given = row.GetGameObject().Get<Button>();
        Button& button = given ? *given : row.GetGameObject().Add<Button>();
        button.onClick.RemoveAll();
        button.onClick.Add(Bound(this, [this, option] { Choose(option); }));
        option++;
    });
}

void Dropdown::Close() {
    if (list)
        list->SetActive(false);
}

void Dropdown::Choose(int option) {
    Close();
    const bool isNew = option != value;
    SetValue(option);
    if (isNew)
        onValueChanged(value);
}
