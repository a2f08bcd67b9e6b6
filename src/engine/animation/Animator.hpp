#pragma once

#include "engine/core/ToolkitComponent.hpp"

#include <map>
#include <string>

/// Plays states that are nothing but a duration so far.
class Animator : public ToolkitComponent {
public:
    void AddState(const std::string& name, float seconds) { states[name] = seconds; }
    bool HasState(const std::string& name) const { return states.contains(name); }

    void Play(const std::string& name);
    void Advance(float seconds) { time += seconds; }

    /// 1 at the end. A state that the animator lacks counts as finished.
    float NormalizedTime() const;

private:
    std::map<std::string, float> states;
    std::string state;
    float time = 0;
};
