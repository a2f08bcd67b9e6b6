#pragma once

#include "shell/chrome/UIPanel.hpp"

/// A full-screen colour that fades in and out.
class UIFlash : public UIPanel {
public:
    Ref<Image> image;
    FIELDS_OF(UIPanel, image)

    void MadeUp();

    /// The colour's own alpha does not count.
    Routine PlayFlashIn(Color color, float targetTime);
    Routine PlayFlashOut(Color color, float targetTime);
};
