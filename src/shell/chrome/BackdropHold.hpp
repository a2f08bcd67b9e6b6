#pragma once

#include "shell/chrome/UIDialogFade.hpp"

/// Darkens the screen as long as it lives, as dialogs do. Between several that come one after the other nobody then
/// takes it for open. Only what lies over the screen may come meanwhile: the next screen would lie in the dark, too.
class BackdropHold {
public:
    BackdropHold();
    BackdropHold(const BackdropHold&) = delete;
    BackdropHold& operator=(const BackdropHold&) = delete;
    ~BackdropHold();

private:
    const Ref<UIDialogFade> backdrop;
};
