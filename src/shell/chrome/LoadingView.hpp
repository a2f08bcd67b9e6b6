#pragma once

/// One holder's share in the loading overlay while it says that something is loaded. It goes with the holder.
class LoadingView {
public:
    /// With `isDownload` the overlay shows its gauge, which the asset bundles move.
    explicit LoadingView(bool isShown = true, bool isDownload = false);
    LoadingView(const LoadingView&) = delete;
    LoadingView& operator=(const LoadingView&) = delete;
    ~LoadingView();

private:
    const bool isShown;
};
