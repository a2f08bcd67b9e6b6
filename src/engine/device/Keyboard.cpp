#include "engine/device/Keyboard.hpp"

#include "engine/text/Utf8.hpp"

#include <algorithm>

int Keyboard::Open(std::string startText) {
    status = Status::Visible;
    text = std::move(startText);
    selection = {text.size(), text.size()};
    return ++use;
}

/// When what stands behind the caret is still there, it is before that: a letter that was refused doesn't move it on.
void Keyboard::SetText(const std::string& value) {
    if (text == value)
        return;
    const std::string behind = text.substr(selection.end);
    const std::size_t caret = value.ends_with(behind) ? value.size() - behind.size() : selection.end;
    text = value;
    Select(caret, caret);
}

/// Places inside a character mean its start.
void Keyboard::Select(std::size_t start, std::size_t end) {
    std::size_t place = 0;
    selection = {};
    while (place < text.size()) {
        place += FirstCharacter(std::string_view(text).substr(place)).length;
        if (place <= start)
            selection.start = place;
        if (place <= end)
            selection.end = place;
    }
    selection.end = std::max(selection.start, selection.end);
}

void Keyboard::Type(std::string_view typed) {
    if (status != Status::Visible)
        return;
    text.replace(selection.start, selection.end - selection.start, typed);
    selection.start = selection.end = selection.start + typed.size();
}

void Keyboard::Erase() {
    if (selection.start == selection.end && selection.start > 0)
        Select(selection.start - 1, selection.end);
    Type("");
}
