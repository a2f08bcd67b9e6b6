#pragma once

#include "shell/dialogs/LoadProgress.hpp"

/// Measures what of all bundles is still to be downloaded, a share in each frame.
class DownloadSizeChecker : public LoadProgress::IProgressWork {
public:
    explicit DownloadSizeChecker(int takeFrame) : takeFrame(takeFrame) {}

    LoadProgress::LoadType GetLoadType() const override { return LoadProgress::LoadType::Load; }
    bool IsDone() const override { return isDone; }
    float DoWork() override;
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
