#pragma once

#include <any>

namespace Quillet::Runtime {

/// Sorts a message of unknown type: `Match(message).Case<Connected>(...).Case<Closed>(...)`. The first case that fits
/// runs, the others are skipped.
class Matcher {
public:
    explicit Matcher(const std::any& message) : message(&message) {}

    bool IsMatched() const { return isMatched; }

    template <class T, class Action>
    Matcher& Case(Action&& action) {
        const T* const found = isMatched ? nullptr : std::any_cast<T>(message);
        if (found) {
            isMatched = true;
            action(*found);
        }
        return *this;
    }

private:
    const std::any* message;
    bool isMatched = false;
};

inline Matcher Match(const std::any& message) {
    return Matcher(message);
}

}
