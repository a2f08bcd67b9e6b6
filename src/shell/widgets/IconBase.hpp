#pragma once

#include "shell/chrome/UIPanel.hpp"

/// An icon that a recycling list fills.
class IconBase : public UIPanel {
public:
    FIELDS_OF(UIPanel)

    /// Unlike other panels it lies in the canvas of its list.
    void MadeUp() {}
    void Start() override;

    /// Shows the entry at the index.
    virtual void UpdateItem([[maybe_unused]] int index) {}
    /// Hidden for an index without an entry.
    void SetShown(bool value);
};
