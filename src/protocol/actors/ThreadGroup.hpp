#pragma once

#include <functional>
#include <memory>

namespace Quillet::Runtime::Actors {

/// Threads that end by themselves. Whoever owns what they use waits for them before it goes.
class ThreadGroup {
public:
    ThreadGroup();
    ThreadGroup(const ThreadGroup&) = delete;
    /// Waits until all have ended, so none of them may be what destroys the group.
    ~ThreadGroup();

    void Start(std::function<void()> work);
    int Running() const;

private:
    struct State;
    std::shared_ptr<State> state; // the last thread still holds it when the group has seen the end
};

}
