#pragma once

#include <string>

/// The keyboard on the screen. It edits a text of its own, which the field that opened it takes over.
struct Keyboard {
    enum class Status { Closed, Visible, Done, Canceled };

    Status status = Status::Closed;
    std::string text;

    void Open(std::string startText) {
        status = Status::Visible;
        text = std::move(startText);
    }
};
