#include "engine/core/Routine.hpp"

bool Routine::Step() {
    const std::shared_ptr<RoutineFrame> kept = frame; // this step may destroy the routine that it belongs to
    if (!kept->handle)
        throw NullReference("the routine's object is gone");
    kept->handle.resume();
    if (const std::exception_ptr error = std::exchange(kept->handle.promise().error, nullptr))
        std::rethrow_exception(error);
    return !kept->handle.done();
}

Yielded Routine::TakeYielded() {
    return std::exchange(frame->handle.promise().yielded, NextFrame);
}

bool Routine::IsOrphaned() const {
    return !frame->handle;
}

void Routine::SetNestedSucceeded(bool value) {
    frame->handle.promise().hasNestedSucceeded = value;
}

void RoutineFrame::End() {
    if (const Handle ending = std::exchange(handle, nullptr))
        ending.destroy();
}

Routine Routine::promise_type::get_return_object() {
    auto frame = std::make_shared<RoutineFrame>(RoutineFrame::Handle::from_promise(*this));
    if (life) {
        std::erase_if(life->routines, [](const auto& routine) { return routine.expired(); });
        life->routines.push_back(frame);
    }
    return Routine(std::move(frame));
}
