#pragma once

#include "scenes/tutorial/LosingHelp.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// Names a weakness of the player, and the screen that mends it.
class TutorialResultLoseDialog : public DialogBase {
public:
    static constexpr const char* TAG = "TutorialResultLoseDialog";

    struct Way {
        const char *textId, *labelId, *sceneTag;
    };
    static Way WayOut(TutorialResultLoseStatus status);

    Ref<ButtonExpansion> rightButton;
    Ref<TextExpansion> rightButtonText;
    FIELDS_OF(DialogBase, rightButton, rightButtonText)
    OPERATIONS(OnClickRight)

    void Setup(TutorialResultLoseStatus newStatus);
    /// The advice was given, whatever the player makes of it.
    Routine Load() override;
    void OnClickRight() { Agree(); }

private:
    TutorialResultLoseStatus status = TutorialResultLoseStatus::None;
};
