#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>

/// Counts what happens on other threads, and lets a test wait for it.
class Tally {
public:
    void Add() {
        const std::lock_guard lock(mutex);
        count++;
        hasChanged.notify_all();
    }
    int Count() const {
        const std::lock_guard lock(mutex);
        return count;
    }
    /// False when it takes unreasonably long.
    bool Reaches(int expected) const {
        std::unique_lock lock(mutex);
        return hasChanged.wait_for(lock, std::chrono::seconds(30), [&] { return count >= expected; });
    }

private:
    mutable std::mutex mutex;
    mutable std::condition_variable hasChanged;
    int count = 0;
};
