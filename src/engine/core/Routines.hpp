#pragma once

#include "engine/core/Object.hpp"
#include "engine/core/Routine.hpp"

#include <functional>
#include <memory>
#include <vector>

class Component;
class ComponentType;

/// A routine that the engine steps, with those nested in it.
class StartedRoutine {
public:
    StartedRoutine(Component& owner, Routine routine);

    bool KeepWaiting() const { return !isEnded; }

    /// It threw, or its object went before its end.
    bool IsFailed() const { return isFailed; }

    /// It was given up: who waits for it ends too.
    bool IsAborted() const { return isAborted; }
    const Ref<Component>& Owner() const { return owner; }

private:
    friend class Routines;

    void Advance(int frame, double time);
    bool StepInnermost(double time);
    bool MustWait();
    void DropOrphans();
    void Stop();
    void End();

    Ref<Component> owner;
    const ComponentType& ownerType;
    std::vector<Routine> nesting; // the innermost last
    double wakeTime = 0;
    Condition condition;
    int lastFrame = -1;
    bool isStepping = false;
    bool isStopped = false;
    bool isFailed = false;
    bool isAborted = false;
    bool isEnded = false;
};

using RoutineHandle = std::shared_ptr<StartedRoutine>;

/// All started routines. Each takes at most one step a frame, in the order in which they were started.
class Routines {
public:
    /// Runs the first step inside the call.
    RoutineHandle Start(Component& owner, Routine routine);

    /// Whoever waits for the routine goes on.
    void Stop(const RoutineHandle& routine);

    /// Whoever waits for the routine ends too.
    void Abort(const RoutineHandle& routine);
    void StopIf(const std::function<bool(const StartedRoutine&)>& matches);

    void BeginFrame(int frameNumber, double gameTime);
    void Step();
    std::size_t Count() const { return started.size(); }

private:
    int frame = 0;
    double time = 0;
    std::vector<RoutineHandle> started;
};
