#include "engine/core/Routine.hpp"

bool Routine::Step() {
    const std::shared_ptr<RoutineFrame> kept = frame; // this step may destroy the routine that it belongs to
    if (!kept->handle)
        throw NullReference("the routine's object is gone");
    const RoutineFrame::Handle running = std::exchange(kept->handle, nullptr); // out of reach for the end of its object
    running.resume();
    kept->handle = running;
    const bool hasMore = !running.done();
    const std::exception_ptr error = std::exchange(running.promise().error, nullptr);
    if (running.promise().life && running.promise().life->isOver)
        kept->End();
    if (error)
        std::rethrow_exception(error);
    return hasMore;
}

Yielded Routine::TakeYielded() {
    return IsOrphaned() ? NextFrame : std::exchange(frame->handle.promise().yielded, NextFrame);
}

bool Routine::IsOrphaned() const {
    return !frame->handle;
}

void Routine::SetNestedSucceeded(bool value) {
    if (!IsOrphaned())
        frame->handle.promise().hasNestedSucceeded = value;
}

void RoutineFrame::End() {
    if (const Handle ending = std::exchange(handle, nullptr))
        ending.destroy();
}

Routine::promise_type::promise_type() = default;
Routine::promise_type::~promise_type() = default;

Routine Routine::promise_type::get_return_object() {
    auto frame = std::make_shared<RoutineFrame>(RoutineFrame::Handle::from_promise(*this));
    if (life) {
        std::erase_if(life->routines, [](const auto& routine) { return routine.expired(); });
        life->routines.push_back(frame);
    }
    return Routine(std::move(frame));
}

auto Routine::promise_type::yield_value(Yielded value) -> Outcome {
    yielded = std::move(value);
    hasNestedSucceeded = true;
    return {*this};
}

auto Routine::promise_type::yield_value(NextFrameTag nextFrame) -> Outcome {
    return yield_value(Yielded(nextFrame));
}

auto Routine::promise_type::yield_value(Seconds seconds) -> Outcome {
    return yield_value(Yielded(seconds));
}

auto Routine::promise_type::yield_value(Routine nested) -> Outcome {
    return yield_value(Yielded(std::make_unique<Routine>(std::move(nested))));
}

auto Routine::promise_type::yield_value(Condition condition) -> Outcome {
    return yield_value(Yielded(std::move(condition)));
}
