#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// Measures what of all bundles is still to be downloaded, a share in each frame.
class DownloadSizeChecker {
public:
    explicit DownloadSizeChecker(int takeFrame) : takeFrame(takeFrame) {}

    /// Measures the next share. Returns how much is measured, from 0 to 1.
    float DoWork();
    bool IsDone() const { return isDone; }
    /// In bytes.
    std::int64_t Result() const { return result; }

private:
    const int takeFrame;
    std::vector<std::string> names; // from the first call on
    std::size_t measured = 0;
    std::int64_t result = 0;
    int workedFrame = -1;
    bool isDone = false;
};
