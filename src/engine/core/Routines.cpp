#include "engine/core/Routines.hpp"

#include "engine/core/GameObject.hpp"

#include <algorithm>

StartedRoutine::StartedRoutine(Component& owner, Routine routine) : owner(&owner), ownerType(owner.GetType()) {
    nesting.push_back(std::move(routine));
}

void StartedRoutine::Advance(int frame, double time) {
    DropOrphans();
    const bool hasStepped = lastFrame == frame;
    if (isEnded || isStepping || hasStepped || wakeTime > time || MustWait())
        return;
    lastFrame = frame;
    isStepping = true;
    while (StepInnermost(time)) {
    }
    isStepping = false;
    if (isStopped || nesting.empty())
        End();
}

/// True when the routine goes on at once: a nested one begins or ended, or there was nothing to wait for.
bool StartedRoutine::StepInnermost(double time) {
    bool hasMore = false;
    const bool isOk = Guard(HookName{ownerType, "routine"}, [&] { hasMore = nesting.back().Step(); });
    if (isStopped)
        return false;
    if (!hasMore) {
        nesting.pop_back();
        if (nesting.empty())
            isFailed = !isOk;
        else
            nesting.back().SetNestedSucceeded(isOk);
        return !nesting.empty();
    }

    Yielded yielded = nesting.back().TakeYielded();
    if (auto* nested = std::get_if<std::unique_ptr<Routine>>(&yielded)) {
        nesting.push_back(std::move(**nested));
        return true;
    }
    if (const auto* seconds = std::get_if<Seconds>(&yielded)) {
        constexpr double ROUNDING = 1e-4; // n frames, written as a single, may be a little more than n frames
        wakeTime = time + seconds->value - ROUNDING;
    }
    if (auto* wait = std::get_if<Condition>(&yielded)) {
        condition = std::move(*wait);
        return !MustWait();
    }
    return false;
}

bool StartedRoutine::MustWait() {
    if (!condition)
        return false;
    Waiting waiting = Waiting::Over;
    Guard(HookName{ownerType, "wait"}, [&] { waiting = condition(); });
    if (waiting == Waiting::On)
        return true;
    condition = nullptr;
    isAborted = waiting == Waiting::Aborted;
    if (isAborted)
        Stop();
    return isAborted;
}

/// When an object goes, its routine ends as failed with all that it had nested; whoever waits for it goes on.
void StartedRoutine::DropOrphans() {
    const auto orphan = std::ranges::find_if(nesting, &Routine::IsOrphaned);
    if (orphan == nesting.end())
        return;
    const auto remaining = static_cast<std::size_t>(orphan - nesting.begin());
    while (nesting.size() > remaining)
        nesting.pop_back();
    wakeTime = 0;
    condition = nullptr;
    if (!nesting.empty())
        return nesting.back().SetNestedSucceeded(false);
    isFailed = true;
    End();
}

void StartedRoutine::Stop() {
    isStopped = true;
    if (!isStepping) // else it runs on to its next yield
        End();
}

void StartedRoutine::End() {
    while (!nesting.empty())
        nesting.pop_back(); // the innermost first, as if each had returned
    condition = nullptr;
    isEnded = true;
}

RoutineHandle Routines::Start(Component& owner, Routine routine) {
    auto handle = std::make_shared<StartedRoutine>(owner, std::move(routine));
    if (!owner.GetGameObject().ActiveInHierarchy()) {
        Log("routine of " + owner.GetType().name, "started on an inactive object");
        handle->isFailed = true;
        handle->End();
        return handle;
    }
    started.push_back(handle);
    owner.hasStartedRoutines = true;
    handle->Advance(frame, time);
    return handle;
}

void Routines::Stop(const RoutineHandle& routine) {
    if (routine && routine->KeepWaiting())
        routine->Stop();
}

void Routines::Abort(const RoutineHandle& routine) {
    if (!routine || !routine->KeepWaiting())
        return;
    routine->isAborted = true;
    routine->Stop();
}

void Routines::StopIf(const std::function<bool(const StartedRoutine&)>& matches) {
    const std::vector<RoutineHandle> copy = started; // clean-up steps may start and stop others
    for (const RoutineHandle& routine : copy)
        if (matches(*routine))
            Stop(routine);
}

void Routines::BeginFrame(int frameNumber, double gameTime) {
    frame = frameNumber;
    time = gameTime;
}

void Routines::Step() {
    const std::size_t count = started.size(); // those started meanwhile had their step of this frame
    for (std::size_t i = 0; i < count; i++) {
        const RoutineHandle routine = started[i]; // the list may grow and move meanwhile
        routine->Advance(frame, time);
    }
    std::erase_if(started, [](const RoutineHandle& routine) { return !routine->KeepWaiting(); });
}
