#pragma once

#include "protocol/actors/Logger.hpp"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>

namespace Quillet::Runtime {

/// A queue that any thread posts to and one thread takes from. While it is frozen it refuses what is posted, and lets
/// go whoever waits for it.
template <class T>
class Mailbox {
public:
    void Post(T value) {
        if (Add(value))
            hasChanged.notify_one(); // after the lock, which the woken thread needs
        else
            Logger::Warn("Ignore posting:{0}", {value.ToString()});
    }

    /// The oldest value, if there is one.
    std::optional<T> Peek() {
        const std::lock_guard lock(mutex);
        return Take();
    }

    /// Waits for a value. Nothing once the mailbox is frozen.
    std::optional<T> BlockPeek() {
        std::unique_lock lock(mutex);
        hasChanged.wait(lock, [this] { return isFrozen || !queue.empty(); });
        return isFrozen ? std::nullopt : Take();
    }

    void Clear() {
        std::deque<T> discarded; // ends after the lock: the last holder of a message may post in its destructor
        const std::lock_guard lock(mutex);
        discarded.swap(queue);
    }

    void Freeze(bool freeze) {
        const std::lock_guard lock(mutex);
        isFrozen = freeze;
        hasChanged.notify_all();
    }

private:
    bool Add(T& value) {
        const std::lock_guard lock(mutex);
        if (!isFrozen)
            queue.push_back(std::move(value));
        return !isFrozen;
    }

    std::optional<T> Take() {
        if (queue.empty())
            return std::nullopt;
        std::optional<T> value = std::move(queue.front());
        queue.pop_front();
        return value;
    }

    std::mutex mutex;
    std::condition_variable hasChanged;
    std::deque<T> queue;
    bool isFrozen = false;
};

}
