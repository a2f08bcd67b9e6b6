#pragma once

#include "engine/core/Log.hpp"
#include "engine/core/Object.hpp"

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <variant>

class Routine;

struct NextFrameTag {};
inline constexpr NextFrameTag NextFrame;

/// Game time.
struct Seconds {
    float value;
};

/// Aborted: what was waited for was given up, so that whoever waits must end too, not go on as if an answer had come.
enum class Waiting { Over, On, Aborted };

using Condition = std::function<Waiting()>;

/// What a routine waits for before its next step.
using Yielded = std::variant<NextFrameTag, Seconds, std::unique_ptr<Routine>, Condition>;

template <class T>
concept Waitable = requires(const T& wait) {
    { wait.KeepWaiting() } -> std::same_as<bool>;
};

template <class T>
concept WaitableHandle = requires(const T& handle) {
    { handle->KeepWaiting() } -> std::same_as<bool>;
};

template <Waitable T>
Waiting AskWhetherToWait(const T& wait) {
    if (wait.KeepWaiting())
        return Waiting::On;
    if constexpr (requires { wait.IsAborted(); })
        return wait.IsAborted() ? Waiting::Aborted : Waiting::Over;
    else
        return Waiting::Over;
}

/// Everything that takes time on the main thread: a coroutine that the engine, or its holder, steps frame by frame.
class [[nodiscard]] Routine {
public:
    struct promise_type;

    explicit Routine(std::shared_ptr<RoutineFrame> frame) : frame(std::move(frame)) {}
    Routine(Routine&&) = default;
    Routine& operator=(Routine&&) = default;

    /// Runs on to the next yield. False at the end; throws what the routine threw.
    bool Step();
    Yielded TakeYielded();

    /// The object whose operation this is was destroyed, and ended the routine.
    bool IsOrphaned() const;

    /// What the `co_yield` of a nested routine returns.
    void SetNestedSucceeded(bool value);

private:
    std::shared_ptr<RoutineFrame> frame;
};

/// The coroutine's memory with its locals. It goes with its last holder or with its object, whichever goes first.
class RoutineFrame {
public:
    using Handle = std::coroutine_handle<Routine::promise_type>;

    explicit RoutineFrame(Handle handle) : handle(handle) {}
    RoutineFrame(const RoutineFrame&) = delete;
    RoutineFrame& operator=(const RoutineFrame&) = delete;
    ~RoutineFrame() { End(); }

    void End();

private:
    friend class Routine;

    Handle handle;
};

struct Routine::promise_type {
    struct Outcome {
        const promise_type& promise;

        bool await_ready() const noexcept { return false; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        bool await_resume() const noexcept { return promise.hasNestedSucceeded; }
    };

    promise_type();
    ~promise_type();

    /// The compiler passes the routine's `this` here, and for one without it the first of its arguments: that decides
    /// how long it lives. An object ends its routines; what is held by `shared_ptr`s (`enable_shared_from_this`) is
    /// kept by them. Any other class must outlive its routines.
    template <class Self, class... Arguments>
    explicit promise_type(Self& self, Arguments&...) : promise_type() {
        if constexpr (std::derived_from<std::remove_cv_t<Self>, Object>)
            life = self.GetLife();
        else if constexpr (requires { self.shared_from_this(); })
            owner = self.shared_from_this();
    }

    Routine get_return_object();
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    Outcome yield_value(Yielded value);
    Outcome yield_value(NextFrameTag nextFrame);
    Outcome yield_value(Seconds seconds);
    Outcome yield_value(Routine nested);
    Outcome yield_value(Condition condition);
    Outcome yield_value(Waitable auto wait) {
        return yield_value(Condition([wait] { return AskWhetherToWait(wait); }));
    }
    /// An empty handle is nothing to wait for.
    Outcome yield_value(WaitableHandle auto handle) {
        return yield_value(Condition([handle] { return handle ? AskWhetherToWait(*handle) : Waiting::Over; }));
    }

    std::shared_ptr<Object::Life> life;
    std::shared_ptr<const void> owner;
    Yielded yielded;
    std::exception_ptr error;
    bool hasNestedSucceeded = true;
};

/// A clean-up step. It also runs when the routine is stopped; an exception is logged, since a destructor can't throw.
class Finally {
public:
    explicit Finally(std::function<void()> run) : run(std::move(run)) {}
    Finally(const Finally&) = delete;
    Finally& operator=(const Finally&) = delete;
    ~Finally() {
        if (run)
            Guard("clean-up", run);
    }

    void Cancel() { run = nullptr; }

private:
    std::function<void()> run;
};
