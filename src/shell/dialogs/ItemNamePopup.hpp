#pragma once

#include "shell/chrome/UIPanel.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A bubble with a few words.
class ItemNamePopup : public UIPanel {
public:
    Ref<Image> bubble;
    Ref<TextExpansion> itemNameText;
    FIELDS_OF(UIPanel, bubble, itemNameText)

    /// While it is shown, another text has to wait for the next time.
    void Show(const std::string& itemName, Vector3 worldPosition);
    /// In the middle of the screen, for as long as it takes to read.
    void ShowForAMoment(const std::string& text);
    void Hide() { SetDisplay(false); }

private:
    Routine MomentProc(std::string text);
};
