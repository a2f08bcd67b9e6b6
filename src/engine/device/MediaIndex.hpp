#pragma once

#include <filesystem>
#include <mutex>
#include <vector>

/// Where other apps, and a computer at the cable, learn which files the device has. Here it only notes what it is told,
/// by any thread.
class MediaIndex {
public:
    void ScanFile(const std::filesystem::path& path) {
        const std::lock_guard lock(mutex);
        files.push_back(path);
    }
    std::vector<std::filesystem::path> Files() const {
        const std::lock_guard lock(mutex);
        return files;
    }

private:
    mutable std::mutex mutex;
    std::vector<std::filesystem::path> files;
};
