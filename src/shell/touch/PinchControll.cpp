#include "shell/touch/PinchControll.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/ui/EventSystem.hpp"

#include <algorithm>

namespace {

const std::vector<Touch>& Fingers() {
    return Application::Current().GetDevice().touches.Now();
}

float Distance() {
    return (Fingers()[1].position - Fingers()[0].position).Length();
}

Vector2 Center() {
    return (Fingers()[0].position + Fingers()[1].position) * 0.5f;
}

}

void PinchControll::SetActive(bool isActive) {
    Application::Current().GetDevice().touches.isMultiTouch = isActive;
    SetEnabled(isActive);
}

void PinchControll::Default() {
    oldDistance = 0;
    oldCenterPos = {};
    zoom = zoomDefault;
    ShowZoom();
}

void PinchControll::ShowZoom() {
    target->localScale = {zoom, zoom, 1};
}

void PinchControll::Update() {
    if (!isPinching && Fingers().size() >= 2)
        Begin();
    else if (isPinching && Fingers().size() == 2)
        Pinch();
    else if (isPinching)
        End();
}

/// Even under the fingers.
void PinchControll::OnDisable() {
    if (isPinching)
        End();
}

void PinchControll::Begin() {
    isPinching = true;
    oldDistance = Distance();
    oldCenterPos = Center();
    Application::Current().GetEvents().EndPresses(); // first, for a button may switch the list on again
    if (Scroll)
        Scroll->SetEnabled(false);
    pinchStartEvent();
}

void PinchControll::End() {
    isPinching = false;
    if (Scroll)
        Scroll->SetEnabled(true);
    pinchEndEvent();
}

void PinchControll::Pinch() {
    const bool areBothMoving =
        std::ranges::all_of(Fingers(), [](const Touch& touch) { return touch.phase == TouchPhase::Moved; });
    if (!areBothMoving)
        return;
    zoom = std::clamp(zoom + (Distance() - oldDistance) * zoomRate, zoomMin, zoomMax);
    ShowZoom();
    target->anchoredPosition += Center() - oldCenterPos;
    oldDistance = Distance();
    oldCenterPos = Center();
}
