#include "shell/dialogs/ItemNamePopup.hpp"

void ItemNamePopup::Show(const std::string& itemName, Vector3 worldPosition) {
    if (Display())
        return;
    SetDisplay(true);
    itemNameText->SetText(itemName);
    panelObject->GetTransform().SetPosition(worldPosition);
}
