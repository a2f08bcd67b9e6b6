#include "shell/spare/ManagedCoroutine.hpp"

#include "engine/Application.hpp"

std::shared_ptr<ManagedCoroutine> ManagedCoroutine::Start(Component& owner, Routine target) {
    const auto managed = std::make_shared<ManagedCoroutine>();
    managed->mTarget = std::make_unique<Routine>(std::move(target));
    const RoutineHandle running = owner.StartCoroutine(managed->Run(&owner));
    if (running->KeepWaiting())
        managed->mCoroutine = running;
    else if (managed->mIsActive)
        managed->End(true); // refused, so that not even its first step ran
    return managed;
}

void ManagedCoroutine::Stop() {
    const RoutineHandle running = mCoroutine;
    End(mIsFaield);
    Application::Current().GetRoutines().Stop(running);
}

Routine ManagedCoroutine::Run(Ref<Component> owner) {
    const Finally ended([this] {
        if (mIsActive)
            End(true); // the owner went or was switched off: nobody may wait for ever
    });
    while (mTarget) {
        bool hasMore = false;
        const bool isOk = Guard("managed routine", [&] { hasMore = mTarget->Step(); });
        if (!mTarget)
            co_return; // stopped from inside its own step
        if (!hasMore) {
            End(!isOk);
            co_return;
        }
        Yielded yielded = mTarget->TakeYielded();
        auto* const inner = std::get_if<std::unique_ptr<Routine>>(&yielded);
        if (!inner) {
            co_yield std::move(yielded);
            continue;
        }
        const auto nested = Start(*owner, std::move(**inner));
        co_yield nested;
        if (nested->IsFailed()) {
            End(true);
            co_return;
        }
    }
}

void ManagedCoroutine::End(bool isFailed) {
    mTarget.reset();
    mCoroutine.reset();
    mIsActive = false;
    mIsFaield = isFailed;
}
