#pragma once

#include "engine/core/Log.hpp"
#include "engine/core/Object.hpp"

#include <concepts>
#include <functional>
#include <memory>
#include <utility>

/// Something to call later. A lambda becomes one only through Bound or Free, so that each says what it depends on.
template <class... Arguments>
class CallbackOf {
public:
    CallbackOf() = default;
    CallbackOf(std::shared_ptr<const Object::Life> owner, std::function<void(Arguments...)> run)
        : owner(std::move(owner)), run(std::move(run)) {}

    void operator()(Arguments... arguments) const {
        if (!run || IsOrphaned())
            return;
        const auto kept = run; // the call may empty the field that holds this callback
        Guard("callback", [&] { kept(arguments...); });
    }
    explicit operator bool() const { return static_cast<bool>(run); }
    /// Its owner is gone: it does nothing any more.
    bool IsOrphaned() const { return owner && owner->isOver; }

private:
    std::shared_ptr<const Object::Life> owner;
    std::function<void(Arguments...)> run;
};

using Callback = CallbackOf<>;

/// What Bound and Free return: it becomes a callback of whatever arguments the lambda takes.
template <class Run>
struct CallbackMaker {
    std::shared_ptr<const Object::Life> owner;
    Run run;

    template <class... Arguments>
        requires std::invocable<Run&, Arguments...>
    operator CallbackOf<Arguments...>() const {
        return {owner, run};
    }
};

/// Silent once the owner is gone, so it may capture `this`.
template <class Run>
CallbackMaker<Run> Bound(const Object* owner, Run run) {
    return {owner->GetLife(), std::move(run)};
}

/// Always runs, so it captures only values.
template <class Run>
CallbackMaker<Run> Free(Run run) {
    return {nullptr, std::move(run)};
}

/// Empties the field before the call: what is called may already put the next callback there.
template <class... Arguments>
void RunOnce(CallbackOf<Arguments...>& field, std::type_identity_t<Arguments>... arguments) {
    std::exchange(field, {})(arguments...);
}

/// Waits for a callback: `Answer ended; scene->EndScene(ended.Hand()); co_yield ended;`
/// The wait also ends when the last copy of the callback is gone unrun, since nothing could end it after that.
class Answer {
public:
    Callback Hand();
    bool KeepWaiting() const { return !*hasCome && !handed.expired(); }
    bool HasCome() const { return *hasCome; }

private:
    std::shared_ptr<bool> hasCome = std::make_shared<bool>(false);
    std::weak_ptr<const void> handed;
};
