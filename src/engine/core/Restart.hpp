#pragma once

#include "engine/core/Component.hpp"

/// Begins a routine in place of the one that still runs: only what was asked for last counts.
inline void Restart(Component& owner, RoutineHandle& running, Routine routine) {
    owner.StopCoroutine(running);
    running = owner.StartCoroutine(std::move(routine));
}
