#pragma once

#include "engine/ui/Toolkit.hpp"

#include <memory>

/// A routine whose failure ends those that it is nested in, as failed too. Stopping it lets its nested ones run on.
class ManagedCoroutine : public std::enable_shared_from_this<ManagedCoroutine> {
public:
    static std::shared_ptr<ManagedCoroutine> Start(Component& owner, Routine target);

    void Stop();
    bool KeepWaiting() const { return mIsActive; }
    bool IsFailed() const { return mIsFaield; }

private:
    Routine Run(Ref<Component> owner);
    void End(bool isFailed);

    std::unique_ptr<Routine> mTarget;
    RoutineHandle mCoroutine;
    bool mIsActive = true;
    bool mIsFaield = false;
};

/// Starts and stops managed routines.
struct CoroutineManager {
    static std::shared_ptr<ManagedCoroutine> StartManagedCoroutine(Component& owner, Routine target) {
        return ManagedCoroutine::Start(owner, std::move(target));
    }
    static void StopManagedCoroutine(ManagedCoroutine& target) { target.Stop(); }
};
