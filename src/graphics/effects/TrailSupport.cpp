#include "graphics/effects/TrailSupport.hpp"

#include "engine/core/GameObject.hpp"
#include "graphics/effects/EffectTime.hpp"
#include "graphics/effects/TrailRenderer.hpp"

#include <algorithm>

void TrailSupport::OnEnable() {
    if (!trail) {
        trail = GetGameObject().Get<TrailRenderer>();
        wholeLength = trail ? trail->time : 0;
    }
    StartLife();
}

void TrailSupport::StartLife() {
    isRunning = trail && life_time > 0;
    timer = life_time;
    if (isRunning)
        trail->time = wholeLength;
}

void TrailSupport::LateUpdate() {
    if (!isRunning || isPaused)
        return;
    timer -= EffectSeconds();
    const float fade = std::min(life_fade_time, life_time);
    if (timer > 0) {
        trail->time = timer < fade ? wholeLength * timer / fade : wholeLength;
        return;
    }
    trail->time = 0;
    isRunning = false;
    if (life_loop)
        StartLife();
    else if (life_auto_destruct)
        GetGameObject().SetActive(false); // whoever keeps effects uses it again
}

bool TrailSupport::IsAlive() const {
    return trail && trail->time > 0;
}
