#include "protocol/actors/ThreadGroup.hpp"

#include "engine/core/Log.hpp"

#include <utility>

namespace Quillet::Runtime::Actors {

/// They are joined, not just waited for: libraries clean up after a thread when its work is long done.
ThreadGroup::~ThreadGroup() {
    std::list<Member> last;
    do {
        for (Member& member : last)
            member.thread.join();
        last.clear();
        const std::lock_guard lock(mutex);
        last.swap(members); // also what the last ones have started
    } while (!last.empty());
}

void ThreadGroup::Start(std::function<void()> work) {
    const std::lock_guard lock(mutex);
    std::erase_if(members, [](Member& member) {
        const bool hasEnded = member.hasEnded;
        if (hasEnded)
            member.thread.join();
        return hasEnded;
    });
    Member& member = members.emplace_back();
    try {
        member.thread = std::thread([&member, work = std::move(work)]() mutable {
            Guard("thread", work);
            work = nullptr; // what it holds must be gone before the group sees the end
            member.hasEnded = true;
        });
    } catch (...) {
        members.pop_back();
        throw;
    }
}

}
