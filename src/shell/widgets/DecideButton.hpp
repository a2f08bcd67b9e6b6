#pragma once

#include "shell/widgets/ButtonExpansion.hpp"

/// A button with effects that are seen only while it can be used.
class DecideButton : public Component {
public:
    Ref<ButtonExpansion> button;
    std::vector<Ref<GameObject>> effect;
    FIELDS(button, effect)

    void MadeUp() {
        if (Animator* const look = button->GetGameObject().Get<Animator>())
            look->controllerName = "DecideButton";
    }

    void Active() {
        button->Active(true, true);
        ShowEffects(true);
    }
    void Disable() {
        button->Disable(false, false);
        ShowEffects(false);
    }

private:
    void ShowEffects(bool isShown) {
        for (const Ref<GameObject>& object : effect)
            object->SetActive(isShown);
    }
};
