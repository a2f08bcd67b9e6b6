#include "engine/core/Object.hpp"

#include "engine/core/Log.hpp"
#include "engine/core/Routine.hpp"

namespace {

/// Objects belong to the main thread, so that a plain count serves.
std::int32_t lastInstanceId = 0;

}

NullReference::NullReference(const std::type_info& target)
    : std::runtime_error("absent reference to " + TypeName(target)) {}

Object::Object() : instanceId(++lastInstanceId) {}

void Object::EndLife() {
    // Not a plain loop: the clean-up steps of a routine may start another one.
    while (!life->routines.empty()) {
        const std::shared_ptr<RoutineFrame> routine = life->routines.back().lock();
        life->routines.pop_back();
        if (routine)
            routine->End();
    }
    life->isOver = true;
}
