#pragma once

#include "battle/EventDispatcher.hpp"
#include "engine/core/SingletonComponent.hpp"

/// Keeps the two characters on the field in their places, face to face, unless an action moves them.
class DistanceManager : public SingletonComponent<DistanceManager>, public IEventListener {
public:
    FIELDS()

    void Start() override;
    void Update() override;
    void OnReceiveEvent(const EventParam& param) override;

    /// Requests are counted.
    void PauseAdjustDistance(bool valid);

private:
    bool enableAdjustDistance = false; // from the first phase to the end of the last turn
    int pauseAdjustDistance = 0;
};
