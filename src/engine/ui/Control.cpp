#include "engine/ui/Control.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Surroundings.hpp"

void Control::MadeUp() {
    if (!GetGameObject().Get<Graphic>())
        GetGameObject().Add<Image>();
}

bool Control::IsInteractable() const {
    return interactable && IsActiveAndEnabled() && Surroundings::Of(GetGameObject()).isInteractable;
}
