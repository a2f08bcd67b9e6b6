#include "shell/dialogs/ItemNamePopup.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/ui/Raycast.hpp"

#include <algorithm>

void ItemNamePopup::ShowForAMoment(const std::string& text) {
    if (!Display())
        StartCoroutine(MomentProc(text));
}

Routine ItemNamePopup::MomentProc(std::string text) {
    constexpr Seconds SHOWN{2};
    const Finally hidden([this] {
        if (panelObject) // else the game ends
            Hide();
    });
    Show(text, Application::Current().GetDevice().screen.size * 0.5f);
    co_yield SHOWN;
}

void ItemNamePopup::Show(const std::string& itemName, Vector3 worldPosition) {
    constexpr float PADDING = 60, MARGIN = 28, DISTANCE = 60;
    if (Display())
        return;
    SetDisplay(true);
    itemNameText->SetText(itemName);
    const Rect screen = panelObject->GetTransform().LocalRect();
    const Vector2 point = PlaceOn(panelObject->GetTransform(), worldPosition.Flat()).value_or(Vector2());
    Vector2& size = bubble->GetTransform().sizeDelta;
    size.x = std::min(itemNameText->WantedSize(Axis::Horizontal).preferred + 2 * PADDING, screen.size.x - 2 * MARGIN);
    const float room = (screen.size.x - size.x) / 2 - MARGIN; // to each side of the middle
    const float height = DISTANCE + size.y / 2;
    const bool fitsAbove = point.y + height + size.y / 2 < screen.Max().y;
    bubble->GetTransform().anchoredPosition =
        Vector2{std::clamp(point.x, -room, room), point.y + (fitsAbove ? height : -height)};
}
