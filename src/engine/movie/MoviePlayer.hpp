#pragma once

#include "engine/animation/Animator.hpp"

#include <string>

/// Plays a film: a state of an animator, which moves pictures and words.
class MoviePlayer : public ToolkitComponent {
public:
    enum class Status { Stop, Playing = 5, PlayEnd };

    Ref<Animator> animator;
    float length = 0;      // in seconds
    std::string moviePath; // of its sound
    FIELDS(animator, length, moviePath)

    void Play();
    void Stop();
    void Pause(bool isPaused) { animator->speed = isPaused ? 0 : 1; }

    Status GetStatus() const;
    /// In microseconds.
    std::int64_t GetTime() const;

private:
    bool isStarted = false;
};
