#include "scenes/demo/AdvMessageWindow.hpp"

#include <cmath>

void AdvMessageWindow::Show(const std::string& name, const std::string& said, bool isOnTheRight) {
    text->SetText(said);
    running->part = 0;
    SetIcon(Icon::None);
    if (!nameplate)
        return;
    nameplate->SetActive(!name.empty());
    nameText->SetText(name);
    Transform& plate = nameplate->GetTransform();
    plate.anchorMin.x = plate.anchorMax.x = plate.pivot.x = isOnTheRight ? 1.0f : 0.0f;
    plate.anchoredPosition.x = std::copysign(plate.anchoredPosition.x, isOnTheRight ? -1.0f : 1.0f);
}

void AdvMessageWindow::SetIcon(Icon icon) {
    more->GetGameObject().SetActive(icon != Icon::None);
    more->sprite = icon == Icon::End ? endIcon : nextIcon;
}
