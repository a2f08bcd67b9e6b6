#include "shell/dialogs/CommonTextDialog.hpp"

void CommonTextScrollDialog::Update() {
    if (const Vector2 size = NodeContent->Size(); size != mPastNodeContentSize) {
        mPastNodeContentSize = size;
        ScrollChecker->Initialize();
    }
}
