#pragma once

/// One holder's share in the loading overlay while it says that a server is being asked. It goes with the holder.
class ConnectingView {
public:
    ConnectingView() = default;
    ConnectingView(const ConnectingView&) = delete;
    ConnectingView& operator=(const ConnectingView&) = delete;
    ~ConnectingView() { Hide(); }

    void Show();
    void Hide();

private:
    bool isShown = false;
};
