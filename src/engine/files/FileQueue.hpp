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
    using Then = std::function<void()>;
    /// Runs on a worker. What it returns runs on the main thread, at the start of a frame.
    using Work = std::function<Then()>;

    explicit FileQueue(std::function<void(Then)> post) : post(std::move(post)) {}
    FileQueue(const FileQueue&) = delete;
    FileQueue& operator=(const FileQueue&) = delete;
    /// Finishes all work, so that what was saved last is there at the next start.
    ~FileQueue();

    void Do(const std::filesystem::path& file, Work work);

    /// Whether work on the file waits or runs.
    bool IsBusy(const std::filesystem::path& file) const;

private:
    struct Task {
        Work work;
        Pending pending;
    };

    void RunWorker();
    void Run(const std::filesystem::path& file, Task task);

    std::function<void(Then)> post;
    mutable std::mutex mutex;
    std::condition_variable changed;
    std::map<std::filesystem::path, std::deque<Task>> waiting; // also has an empty line for a file that is worked on
    std::deque<std::filesystem::path> ready;                   // files whose next task may start
    std::vector<std::thread> workers;
    bool isEnding = false;
};
