#pragma once

#include "engine/math/Vector.hpp"

#include <vector>

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

/// A finger in this frame. Positions are in screen pixels from the bottom left.
struct Touch {
    int fingerId = 0;
    Vector2 position;
    TouchPhase phase = TouchPhase::Began;
};

/// What the fingers do. A window or a test tells it between the frames; every touch lasts at least a frame.
class Touches {
public:
    bool isMultiTouch = true; // else a second finger counts only once the first has gone

    void Press(int fingerId, Vector2 position);
    void Move(int fingerId, Vector2 position);
    void Release(int fingerId);
    /// The system takes all touches away, as when the app goes to the background.
    void CancelAll();

    /// In the order in which they began.
    const std::vector<Touch>& Now() const { return now; }

    /// Takes over what was told since the last frame.
    void BeginFrame();

private:
    struct Told {
        int fingerId;
        Vector2 position;
        TouchPhase phase;
    };

    void Apply(const Told& news);
    bool IsTouched() const;

    std::vector<Told> told;
    std::vector<Touch> now;
};
