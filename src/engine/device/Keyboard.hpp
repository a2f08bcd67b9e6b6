#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// The keyboard on the screen. It edits a text of its own, which the field that opened it takes over. Places in the
/// text are counted in bytes.
class Keyboard {
public:
    enum class Status { Closed, Visible, Done, Canceled };

    struct Selection {
        std::size_t start = 0, end = 0; // the caret, when there is nothing in between
    };

    /// Returns the number of this use: whoever opens the keyboard next takes it away.
    int Open(std::string startText);
    bool IsOpenFor(int useNumber) const { return status != Status::Closed && use == useNumber; }
    Status GetStatus() const { return status; }
    void Close(Status how = Status::Closed) { status = status == Status::Closed ? status : how; }

    const std::string& Text() const { return text; }
    /// Leaves the caret where it is, as far as the text reaches.
    void SetText(const std::string& value);
    Selection GetSelection() const { return selection; }

    // What the player does while it is visible.
    void Select(std::size_t start, std::size_t end);
    /// In place of what is selected.
    void Type(std::string_view typed);
    /// What is selected, or the character before the caret.
    void Erase();

private:
    Status status = Status::Closed;
    std::string text;
    Selection selection;
    int use = 0;
};
