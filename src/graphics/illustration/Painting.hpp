#pragma once

#include "engine/core/GameObject.hpp"

/// Until workers have painted the figures below an object, and what lies behind them. A slow device goes on without
/// them after some seconds:
///
///     co_yield Painting(card->GetGameObject(), 2);
class Painting {
public:
    Painting(GameObject& place, float patience);

    bool KeepWaiting() const;

private:
    Ref<GameObject> place;
    double end; // in game time
};
