#pragma once

#include <memory>

/// What every operation returns. Whoever yields it waits until the request has ended, well or badly; a return to the
/// title ends the waiting routine with it.
class Command {
public:
    bool isDone() const { return state == State::Done; }

    bool KeepWaiting() const { return state == State::Open; }
    bool IsAborted() const { return state == State::Aborted; }

    void End() { Leave(State::Done); }
    void Abort() { Leave(State::Aborted); }

private:
    enum class State { Open, Done, Aborted };

    void Leave(State newState) {
        if (state == State::Open)
            state = newState;
    }

    State state = State::Open;
};

/// Empty when there was nothing to ask for; a routine that yields it goes on.
using ICommand = std::shared_ptr<const Command>;
