#pragma once

#include "engine/core/Component.hpp"

class TrailRenderer;

/// Lets the trail beside it end, or begin anew again and again. Towards the end of its life it gets shorter.
class TrailSupport : public Component {
public:
    float life_time = 0;      // seconds; 0: for ever
    float life_fade_time = 0; // of them at the end
    bool life_loop = false;
    bool life_auto_destruct = true; // its object goes with it
    FIELDS(life_time, life_fade_time, life_loop, life_auto_destruct)

    void OnEnable() override;
    void LateUpdate() override;

    void SetPause(bool pause) { isPaused = pause; }
    bool IsAlive() const;

private:
    void StartLife();

    Ref<TrailRenderer> trail;
    float wholeLength = 0; // of the trail, in seconds
    float timer = 0;       // seconds left
    bool isRunning = false, isPaused = false;
};
