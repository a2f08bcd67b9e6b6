#include "protocol/actors/ThreadGroup.hpp"

#include <condition_variable>
#include <mutex>
#include <thread>
#include <utility>

namespace Quillet::Runtime::Actors {

struct ThreadGroup::State {
    std::mutex mutex;
    std::condition_variable hasEnded;
    int running = 0;

    void Count(int change) {
        const std::lock_guard lock(mutex);
        running += change;
        hasEnded.notify_all();
    }
};

ThreadGroup::ThreadGroup() : state(std::make_shared<State>()) {}

ThreadGroup::~ThreadGroup() {
    std::unique_lock lock(state->mutex);
    state->hasEnded.wait(lock, [this] { return state->running == 0; });
}

void ThreadGroup::Start(std::function<void()> work) {
    state->Count(1);
    try {
        std::thread([state = state, work = std::move(work)]() mutable {
            work();
            work = nullptr; // what it holds must be gone before the group hears of the end
            state->Count(-1);
        }).detach();
    } catch (...) {
        state->Count(-1);
        throw;
    }
}

int ThreadGroup::Running() const {
    const std::lock_guard lock(state->mutex);
    return state->running;
}

}
