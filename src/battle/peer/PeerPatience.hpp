#pragma once

#include <algorithm>

/// How long the other player's client may keep this one waiting. A few seconds are free each time, since networks and
/// devices are slow now and then. All beyond them adds up over the battle: whoever always answers at the last moment
/// can't draw it out.
class PeerPatience {
public:
    explicit PeerPatience(float seconds) : left(seconds) {}

    /// A new wait. The other player may take some time anyway.
    void Begin(float usual = 0) {
        constexpr float FREE = 5; // seconds
        free = usual + FREE;
    }
    /// False once it is used up.
    bool Wait(float seconds) {
        free -= seconds;
        left += std::min(free, 0.0f);
        free = std::max(free, 0.0f);
        return left > 0;
    }

private:
    float free = 0, left;
};
