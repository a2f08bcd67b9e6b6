#include "engine/ui/Control.hpp"

#include "engine/ui/Surroundings.hpp"

bool Control::IsInteractable() const {
    return interactable && IsActiveAndEnabled() && Surroundings::Of(GetGameObject()).isInteractable;
}
