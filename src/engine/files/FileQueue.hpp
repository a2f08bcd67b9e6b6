#pragma once

#include "engine/core/Pending.hpp"

#include <condition_variable>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <thread>
#include <vector>

/// Work on files, done by a few threads: on one file in the order in which it was asked for, on several side by side.
class FileQueue {
public:
    static constexpr std::size_t WORKERS = 4;

    using Then = std::function<void()>;
    /// Runs on a worker. What it returns runs on the main thread, at the start of a frame.
    using Work = std::function<Then()>;

    explicit FileQueue(std::function<void(Then)> post) : post(std::move(post)) {}
    FileQueue(const FileQueue&) = delete;
    FileQueue& operator=(const FileQueue&) = delete;
    ~FileQueue() { Finish(); }

    /// All work is done then: what was saved last is there at the next start.
    void Finish();

    void Do(const std::filesystem::path& file, Work work) { Enter(file, {std::move(work), false, {}}); }
    /// After what was asked of this file before, but ahead of all that isn't urgent. The player's progress is saved so.
    void DoFirst(const std::filesystem::path& file, Work work) { Enter(file, {std::move(work), true, {}}); }

    /// Within the call, without workers. In tests nothing must depend on how fast those are.
    bool worksAtOnce = false;

    /// Whether work on the file waits or runs.
    bool IsBusy(const std::filesystem::path& file) const;

private:
    struct Task {
        Work work;
        bool isUrgent;
        Pending pending;
    };

    void Enter(const std::filesystem::path& file, Task task);
    void RunWorker();
    void Run(const std::filesystem::path& file, Task task);

    std::function<void(Then)> post;
    mutable std::mutex mutex;
    std::condition_variable changed;
    std::map<std::filesystem::path, std::deque<Task>> waiting; // also has an empty line for a file that is worked on
    std::deque<std::filesystem::path> urgent, ready;           // files whose next task may start
    std::vector<std::thread> workers;
    bool isEnding = false;
};
