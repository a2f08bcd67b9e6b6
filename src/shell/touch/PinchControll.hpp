#pragma once

#include "engine/ui/ScrollRect.hpp"

/// Zooms and moves an object with two fingers.
class PinchControll : public Component {
public:
    float zoomRate = 0.01f; // for each pixel that the fingers move apart
    Ref<Transform> target;
    float zoomMin = 0.1f, zoomMax = 10, zoomDefault = 1;
    Maybe<ScrollRect> Scroll; // stands still meanwhile
    Event pinchStartEvent, pinchEndEvent;
    FIELDS(zoomRate, target, zoomMin, zoomMax, zoomDefault, Scroll, pinchStartEvent, pinchEndEvent)

    void Start() override { Default(); }
    void Update() override;
    void OnDisable() override;
    void Default();
    void SetActive(bool isActive);
    float Zoom() const { return zoom; }

private:
    void Begin();
    void End();
    void Pinch();
    void ShowZoom();

    bool isPinching = false;
    float oldDistance = 0;
    Vector2 oldCenterPos;
    float zoom = 1;
};
