#pragma once

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"

/// A screen shows itself how far it is. What says elsewhere that something is loaded would lie over that, and take the
/// touches.
class OwnProgress {
public:
    OwnProgress() { overlay->SetSubView(0); }
    OwnProgress(const OwnProgress&) = delete;
    OwnProgress& operator=(const OwnProgress&) = delete;
    ~OwnProgress() {
        if (overlay)
            overlay->SetSubView(1);
    }

private:
    Ref<UILoading> overlay = GeneralRoot::Instance()->GetUILoading();
};
