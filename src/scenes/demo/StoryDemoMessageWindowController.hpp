#pragma once

#include "engine/animation/Tweens.hpp"
#include "engine/ui/CanvasGroup.hpp"

/// Moves the window of a told scene as a new text begins. Each routine ends with its movement, or with whatever stops
/// it.
class StoryDemoMessageWindowController : public Component {
public:
    Ref<CanvasGroup> canvasGroup; // here
    FIELDS(canvasGroup)

    void Stop();
    /// Full size, and all of it seen.
    void Reset();

    Routine PlayMove(Vector2 from, Vector2 to, float time, Ease ease);
    Routine PlayScale(float from, float time, Ease ease);
    Routine PlayShake(float value, float time);

private:
    void FadeIn(float time);
};
