#pragma once

#include "protocol/actors/ActorSystem.hpp"

#include <chrono>
#include <condition_variable>
#include <map>
#include <mutex>
#include <stdexcept>
#include <string>
#include <thread>

namespace Quillet::Runtime::Actors {

/// Tells an actor a message after a while, once or again and again, until it is destroyed.
class Timer {
public:
    Timer(ActorPtr target, std::any message, std::chrono::milliseconds interval, bool repeat);
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;
    ~Timer();

private:
    std::mutex mutex;
    std::condition_variable stopped;
    bool isStopped = false;
    std::thread thread; // the last: it uses the others
};

/// An actor whose state decides how it handles a message, with timers that it finds by name.
template <class State>
class FSM : public Actor {
public:
    const State& GetState() const { return state; }

    Matcher Receive(const ActorPtr& sender, const std::any& message) override {
        const Matcher result = states.at(state)(sender, message);
        return !result.IsMatched() && whenUnhandled ? whenUnhandled(sender, message) : result;
    }

    /// Replaces the timer of the same name. The message comes from the actor itself.
    void SetTimer(const std::string& name, std::any message, std::chrono::milliseconds interval, bool repeat) {
        const std::lock_guard lock(timerMutex);
        timers.erase(name); // it has ended when the next one begins
        timers.try_emplace(name, Self(), std::move(message), interval, repeat);
    }

    void CancelTimer(const std::string& name) {
        const std::lock_guard lock(timerMutex);
        timers.erase(name);
    }

    void PostStop() override {
        const std::lock_guard lock(timerMutex);
        timers.clear();
    }

protected:
    void StartWith(State first) { state = std::move(first); }

    /// Each state once.
    void When(State handled, ActorSystem::ReceiveFunction receive) {
        if (!states.emplace(std::move(handled), std::move(receive)).second)
            throw std::invalid_argument("the state has its function already");
    }

    ActorSystem::ReceiveFunction whenUnhandled;

private:
    State state{};
    std::map<State, ActorSystem::ReceiveFunction> states;
    std::mutex timerMutex;
    std::map<std::string, Timer> timers;
};

}
