#include "shell/widgets/IconBase.hpp"

void IconBase::Start() {
    UIPanel::Start();
    SetDisplay(true);
}

void IconBase::SetShown(bool value) {
    if (CanvasGroup* const group = GetGameObject().Get<CanvasGroup>()) {
        group->alpha = value ? 1 : 0;
        group->blocksRaycasts = value;
    } else {
        GetGameObject().SetActive(value);
    }
}
