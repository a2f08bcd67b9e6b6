#pragma once

/// Fast at first, then slower until it stops.
struct Easing {
    /// How much of a countdown has passed.
    static float time(float countdown, float max) { return 1 - countdown / max; }
    static float ease(float t) { return (2 - t) * t; }
    static float ease(float t, float begin, float end) { return ease(t) * (end - begin) + begin; }
};
