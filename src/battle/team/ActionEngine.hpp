#pragma once

#include "engine/core/Component.hpp"

#include <string>

/// Plays the actions of the character beside it, and lets their hits strike.
class ActionEngine : public Component {
public:
    static constexpr const char* IDLE = "Idle"; // what a character does between its actions

    /// In place of the current action.
    virtual void Play(const std::string& actionName, int startFrame) = 0;
    virtual const std::string& GetActionName() const = 0;
    /// The last action is over, but not yet for those who wait for it.
    virtual bool IsOverFrame() const = 0;
    /// Whatever hasn't struck by now misses.
    virtual void DropHits() = 0;
};
