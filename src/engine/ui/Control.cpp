#include "engine/ui/Control.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/CanvasGroup.hpp"

bool Control::IsInteractable() const {
    for (const GameObject* object = &GetGameObject(); object; object = object->Parent()) {
        const CanvasGroup* const group = object->Get<CanvasGroup>();
        if (group && !group->interactable)
            return false;
        if (group && group->ignoreParentGroups)
            break;
    }
    return interactable && IsActiveAndEnabled();
}
