#pragma once

#include <atomic>
#include <functional>
#include <list>
#include <mutex>
#include <thread>

namespace Quillet::Runtime::Actors {

/// Threads that end by themselves. Whoever owns what they use waits for them before it goes.
class ThreadGroup {
public:
    ThreadGroup() = default;
    ThreadGroup(const ThreadGroup&) = delete;
    /// Waits until all have ended, so none of them may be what destroys the group.
    ~ThreadGroup();

    /// What the work throws is logged.
    void Start(std::function<void()> work);

private:
    struct Member {
        std::thread thread;
        std::atomic<bool> hasEnded = false;
    };

    std::mutex mutex;
    std::list<Member> members;
};

}
