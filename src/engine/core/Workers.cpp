#include "engine/core/Workers.hpp"

Workers::~Workers() {
    {
        const std::lock_guard lock(mutex);
        isOver = true;
    }
    hasWork.notify_all();
    for (std::thread& thread : threads)
        thread.join();
}

void Workers::Add(std::function<void()> work) {
    {
        const std::lock_guard lock(mutex);
        waiting.push_back(std::move(work));
    }
    while (threads.size() < count)
        threads.emplace_back([this] { Run(); });
    hasWork.notify_one();
}

void Workers::Run() {
    for (;;) {
        std::unique_lock lock(mutex);
        hasWork.wait(lock, [this] { return isOver || !waiting.empty(); });
        if (isOver)
            return;
        const std::function<void()> work = std::move(waiting.front());
        waiting.pop_front();
        lock.unlock();
        work();
    }
}
