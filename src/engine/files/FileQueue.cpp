#include "engine/files/FileQueue.hpp"

#include "engine/core/Log.hpp"

void FileQueue::Finish() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    changed.notify_all();
    for (std::thread& worker : workers)
        worker.join();
    workers.clear();
}

void FileQueue::Enter(const std::filesystem::path& file, Task task) {
    if (worksAtOnce)
        return Run(file, std::move(task));
    const std::lock_guard lock(mutex);
    const auto [line, isNew] = waiting.try_emplace(file);
    if (isNew)
        (task.isUrgent ? urgent : ready).push_back(file);
    line->second.push_back(std::move(task));
    if (workers.size() < WORKERS && isNew)
        workers.emplace_back([this] { RunWorker(); });
    changed.notify_one();
}

bool FileQueue::IsBusy(const std::filesystem::path& file) const {
    const std::lock_guard lock(mutex);
    return waiting.contains(file);
}

void FileQueue::RunWorker() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return isEnding || !urgent.empty() || !ready.empty(); });
        std::deque<std::filesystem::path>& next = urgent.empty() ? ready : urgent;
        if (next.empty())
            return; // a file that another worker has in hand is that worker's to finish
        const std::filesystem::path file = std::move(next.front());
        next.pop_front();
        std::deque<Task>& line = waiting.at(file);
        Task task = std::move(line.front());
        line.pop_front();

        lock.unlock();
        Run(file, std::move(task));
        lock.lock();

        if (line.empty())
            waiting.erase(file);
        else
            (line.front().isUrgent ? urgent : ready).push_back(file);
    }
}

void FileQueue::Run(const std::filesystem::path& file, Task task) {
    Guard("work on " + file.filename().string(), [&] {
        if (Then then = task.work())
            post(std::move(then));
    });
}
