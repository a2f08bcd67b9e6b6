#include "shell/touch/ExtraTouchInputModule.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/device/Device.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Raycast.hpp"

namespace {

template <class Handler>
using Operation = void (Handler::*)(const ExtraTouchEventData&);

/// Whether the object has a handler.
template <class Handler>
bool Tell(GameObject* object, Operation<Handler> operation, const ExtraTouchEventData& data) {
    bool isHandled = false;
    if (!object)
        return isHandled;
    for (std::size_t i = 0; i < object->Components().size(); i++) { // a handler may add components
        Component& component = *object->Components()[i];
        Handler* const handler = component.As<Handler>();
        if (!handler || !component.IsActiveAndEnabled())
            continue;
        isHandled = true;
        Guard("gesture", [&] { (handler->*operation)(data); });
    }
    return isHandled;
}

/// The nearest object that handles it, from the touched one upwards.
template <class Handler>
void TellNearest(GameObject* object, Operation<Handler> operation, const ExtraTouchEventData& data) {
    while (object && !Tell(object, operation, data))
        object = object->Parent();
}

GameObject* ObjectAt(Vector2 position) {
    const std::vector<GameObject*> hit = RaycastAll(position);
    return hit.empty() ? nullptr : hit.front();
}

}

void ExtraTouchInputModule::Awake() {
    Application::Current().GetEvents().onStep.Add(Bound(this, [this] { UpdateModule(); }));
}

void ExtraTouchInputModule::UpdateModule() {
    if (!IsActiveAndEnabled())
        return;
    const std::vector<Touch> touches = Application::Current().GetDevice().touches.Now();
    for (const Touch& touch : touches)
        Follow(touch, fingers[touch.fingerId]);
}

void ExtraTouchInputModule::Follow(const Touch& touch, ExtraTouchEventData& data) {
    const double now = Clock().UnscaledTime();
    const bool isRelease = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
    const bool isPress = touch.phase == TouchPhase::Began;
    if (isPress) {
        data.startPos = data.currentPos = touch.position;
        data.startTime = now;
        data.pressObject = ObjectAt(touch.position);
    }
    data.deltaVec = touch.position - data.currentPos;
    data.currentPos = touch.position;
    data.moveVec = data.currentPos - data.startPos;
    data.moveMagnitude += data.deltaVec.Length();

    GameObject* const target = data.pressObject ? data.pressObject.Get() : DefaultCatchObject.Get();
    if (isPress)
        Tell(target, &ITouchStartHandler::OnTouchStart, data);
    if (isRelease)
        End(data, now - data.startTime, target);
    else
        Move(data, now - data.startTime, target);
}

void ExtraTouchInputModule::Move(ExtraTouchEventData& data, double seconds, GameObject* target) const {
    if (data.deltaVec.Length() > 0 && data.moveMagnitude >= swipeMagnitude)
        Tell(target, &ISwipeHandler::OnSwipe, data);
    if (!data.isHold && seconds >= holdTime && data.moveMagnitude < holdMagnitude) {
        TellNearest(target, &IHoldHandler::OnHold, data);
        data.isHold = true;
    }
}

void ExtraTouchInputModule::End(ExtraTouchEventData& data, double seconds, GameObject* target) const {
    data.releaseObject = ObjectAt(data.currentPos);
    const float way = data.moveVec.Length();
    Tell(target, &ITouchEndHandler::OnTouchEnd, data);
    if (seconds < holdTime && way < swipeMagnitude)
        TellNearest(target, &ITapHandler::OnTap, data);
    if (seconds < flickTime && way >= flickMagnitude)
        Tell(target, &IFlickHandler::OnFlick, data);
    GameObject* const left = data.releaseObject ? data.releaseObject.Get() : DefaultCatchObject.Get();
    Tell(left, &IReleaseHandler::OnRelease, data);
    data.Reset();
}
