#pragma once

#include "engine/core/Pending.hpp"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

/// What a worker makes: `const auto job = workers.Start(...); co_yield job; job.Take();`
template <class T>
class Job {
public:
    bool KeepWaiting() const { return !state->isDone; }

    /// Once it is done. Throws what the work threw.
    T Take() const {
        if (state->error)
            std::rethrow_exception(state->error);
        return std::move(*state->made);
    }

private:
    friend class Workers;

    struct State {
        std::atomic<bool> isDone = false;
        std::optional<T> made;
        std::exception_ptr error;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

/// A few threads for work that would hold up a frame. The work owns all that it touches. What was begun is finished
/// before this ends; the rest is dropped.
class Workers {
public:
    explicit Workers(std::size_t count = 4) : count(count) {}
    Workers(const Workers&) = delete;
    Workers& operator=(const Workers&) = delete;
    ~Workers();

    template <class Work>
    auto Start(Work work) {
        Job<std::invoke_result_t<Work>> job;
        Add([state = job.state, work = std::move(work), pending = Pending()]() mutable {
            try {
                state->made = work();
            } catch (...) {
                state->error = std::current_exception();
            }
            state->isDone = true;
        });
        return job;
    }

private:
    void Add(std::function<void()> work);
    void Run();

    std::size_t count;
    std::vector<std::thread> threads; // made when there is work for the first time
    std::mutex mutex;
    std::condition_variable hasWork;
    std::deque<std::function<void()>> waiting;
    bool isOver = false;
};
