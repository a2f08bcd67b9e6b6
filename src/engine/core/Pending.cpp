#include "engine/core/Pending.hpp"

#include <condition_variable>
#include <mutex>

namespace {

struct Tokens {
    std::mutex mutex;
    std::condition_variable allBack;
    int count = 0;
};

/// Never destroyed: threads may give a token back until the process ends.
Tokens& TheTokens() {
    static Tokens* const tokens = new Tokens;
    return *tokens;
}

}

Pending::Pending() {
    const std::lock_guard lock(TheTokens().mutex);
    TheTokens().count++;
}

Pending::~Pending() {
    const std::lock_guard lock(TheTokens().mutex);
    if (--TheTokens().count == 0)
        TheTokens().allBack.notify_all();
}

bool Pending::WaitForAll(std::chrono::milliseconds longest) {
    std::unique_lock lock(TheTokens().mutex);
    return TheTokens().allBack.wait_for(lock, longest, [] { return TheTokens().count == 0; });
}
