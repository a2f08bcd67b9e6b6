#pragma once

#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/ScrollRectChecker.hpp"

/// A title and a text to read.
class CommonTextDialog : public DialogBase {
public:
    static constexpr const char* TAG = "CommonTextDialog";
    FIELDS_OF(DialogBase)
};

/// For a text that may be longer than the screen.
class CommonTextScrollDialog : public DialogBase {
public:
    static constexpr const char* TAG = "CommonTextScrollDialog";

    Ref<ScrollRectChecker> ScrollChecker;
    Ref<Transform> NodeContent; // what is scrolled, as large as the text
    FIELDS_OF(DialogBase, ScrollChecker, NodeContent)

    void Update() override;

private:
    Vector2 mPastNodeContentSize;
};
