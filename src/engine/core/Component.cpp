#include "engine/core/Component.hpp"

#include "engine/Application.hpp"
#include "engine/core/GameObject.hpp"

Transform& Component::GetTransform() const {
    return gameObject->GetTransform();
}

const FrameClock& Component::Clock() const {
    return Application::Current().Clock();
}

void Component::SetEnabled(bool value) {
    if (isEnabled == value)
        return;
    isEnabled = value;
    gameObject->Refresh(*this);
}

bool Component::IsActiveAndEnabled() const {
    return isEnabled && gameObject->ActiveInHierarchy();
}

RoutineHandle Component::StartCoroutine(Routine routine) {
    return Application::Current().GetRoutines().Start(*this, std::move(routine));
}

void Component::StopCoroutine(const RoutineHandle& routine) {
    Application::Current().GetRoutines().Stop(routine);
}

void Component::StopAllCoroutines() {
    if (!std::exchange(hasStartedRoutines, false))
        return;
    Application::Current().GetRoutines().StopIf(
        [this](const StartedRoutine& routine) { return routine.Owner().Get() == this; });
}

void LogException(const HookName& name) {
    LogException(std::string(name.hook) + " of " + name.type.name);
}
