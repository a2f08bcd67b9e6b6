#include "engine/ui/EventSystem.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/ui/Raycast.hpp"
#include "engine/ui/ScrollRect.hpp"

#include <algorithm>

namespace {

constexpr float DRAG_THRESHOLD = 20; // in screen pixels

template <class Handler>
Handler* Enabled(Component& component) {
    return component.IsActiveAndEnabled() ? component.As<Handler>() : nullptr;
}

/// Here or above, the first object with an enabled handler of one of the kinds.
template <class... Handlers>
GameObject* FindHandler(GameObject* object) {
    for (; object; object = object->Parent())
        for (const auto& component : object->Components())
            if ((Enabled<Handlers>(*component) || ...))
                return object;
    return nullptr;
}

template <class Handler>
using PointerHook = void (Handler::*)(const PointerEvent&);

template <class Handler>
void Tell(const Ref<GameObject>& object, PointerHook<Handler> hook, const PointerEvent& pointer) {
    for (std::size_t i = 0; object && i < object->Components().size(); i++)
        if (Handler* handler = Enabled<Handler>(*object->Components()[i]))
            Guard(HookName{object->Components()[i]->GetType(), "pointer event"}, [&] { (handler->*hook)(pointer); });
}

/// Also to handlers that were switched off meanwhile: what has begun must end.
template <class Handler>
void TellEnd(const Ref<GameObject>& object, PointerHook<Handler> hook, const PointerEvent& pointer) {
    for (std::size_t i = 0; object && i < object->Components().size(); i++)
        if (Handler* handler = object->Components()[i]->As<Handler>())
            Guard(HookName{object->Components()[i]->GetType(), "pointer event"}, [&] { (handler->*hook)(pointer); });
}

/// A list around it runs by itself. One that hardly moves any more is as the player sees it: he means the row.
bool IsGliding(const GameObject* object) {
    constexpr float SEEN_SPEED = 100; // units a second
    for (; object; object = object->Parent())
        if (const ScrollRect* const list = object->Get<ScrollRect>();
            list && !list->IsDragging() && list->Velocity().Length() > SEEN_SPEED)
            return true;
    return false;
}

bool WantsDrag(const Ref<GameObject>& object, Vector2 way) {
    return object && std::ranges::any_of(object->Components(), [way](const auto& component) {
               const DragHandler* const handler = Enabled<DragHandler>(*component);
               return handler && handler->WantsDrag(way);
           });
}

}

void EventSystem::Step() {
    onStep();
    const std::vector<Touch> touches = Application::Current().GetDevice().touches.Now();
    for (const Touch& touch : touches) {
        Follow(pointers[touch.fingerId], touch);
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled)
            pointers.erase(touch.fingerId);
    }
}

const PointerEvent* EventSystem::Pointer(int fingerId) const {
    const auto found = pointers.find(fingerId);
    return found == pointers.end() ? nullptr : &found->second;
}

bool EventSystem::IsTouchedOutside(const GameObject& object) const {
    return std::ranges::any_of(Application::Current().GetDevice().touches.Now(), [&](const Touch& touch) {
        const PointerEvent* const pointer = Pointer(touch.fingerId);
        const bool isInside = pointer && pointer->touchedFirst && pointer->touchedFirst->IsBelow(object);
        return touch.phase == TouchPhase::Began && !isInside;
    });
}

void EventSystem::Scroll(Vector2 place, float way) {
    const std::vector<GameObject*> hits = RaycastAll(place);
    GameObject* object = FindHandler<ScrollRect>(hits.empty() ? nullptr : hits.front());
    while (object && !object->Get<ScrollRect>()->WantsDrag({0, way}))
        object = FindHandler<ScrollRect>(object->Parent());
    if (object && object->Get<ScrollRect>()->IsDragging())
        return; // the finger keeps it
    const Ref<GameObject> list(object);
    PointerEvent pointer;
    pointer.position = place;
    Tell(list, &DragHandler::OnBeginDrag, pointer);
    pointer.position.y += way;
    Tell(list, &DragHandler::OnDrag, pointer);
    TellEnd(list, &DragHandler::OnEndDrag, pointer);
}

void EventSystem::EndPresses() {
    for (auto& [finger, pointer] : pointers) {
        pointer.clickable = nullptr;
        EndPress(pointer);
    }
}

void EventSystem::Follow(PointerEvent& pointer, const Touch& touch) {
    const bool isNew = touch.phase == TouchPhase::Began;
    pointer.pointerId = touch.fingerId;
    pointer.delta = isNew ? Vector2() : touch.position - pointer.position;
    pointer.position = touch.position;
    if (isNew)
        pointer.pressPosition = touch.position;

    Hover(pointer);
    if (isNew)
        Press(pointer);
    Drag(pointer);
    if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled)
        Release(pointer, touch.phase == TouchPhase::Canceled);
}

void EventSystem::Hover(PointerEvent& pointer) {
    const std::vector<GameObject*> hits = RaycastAll(pointer.position);
    pointer.touched = hits.empty() ? nullptr : hits.front();
    GameObject* const under = FindHandler<PointerEnterHandler, PointerExitHandler>(pointer.touched.Get());
    if (under && pointer.entered.Get() == under)
        return;
    Leave(pointer);
    pointer.entered = under;
    Tell(pointer.entered, &PointerEnterHandler::OnPointerEnter, pointer);
}

void EventSystem::Leave(PointerEvent& pointer) {
    TellEnd(pointer.entered, &PointerExitHandler::OnPointerExit, pointer);
    pointer.entered = nullptr;
}

void EventSystem::Press(PointerEvent& pointer) {
    pointer.touchedFirst = pointer.touched;
    if (!IsGliding(pointer.touched.Get())) { // else the touch only stops it
        pointer.pressed = FindHandler<PointerDownHandler>(pointer.touched.Get());
        pointer.clickable = FindHandler<PointerClickHandler>(pointer.touched.Get());
        Tell(pointer.pressed, &PointerDownHandler::OnPointerDown, pointer);
    }

    // Only now: a button may switch off the list around it for as long as it is pressed.
    GameObject* next = FindHandler<DragHandler>(pointer.touched.Get());
    for (; next; next = FindHandler<DragHandler>(next->Parent()))
        pointer.draggable.emplace_back(next);
    for (const Ref<GameObject>& object : pointer.draggable)
        Tell(object, &DragHandler::OnTouch, pointer);
}

void EventSystem::Drag(PointerEvent& pointer) const {
    const Vector2 way = pointer.position - pointer.pressPosition;
    if (way.Length() > DRAG_THRESHOLD)
        BeginDrag(pointer, way);
    if (!(pointer.delta == Vector2()))
        Tell(pointer.dragged, &DragHandler::OnDrag, pointer);
}

void EventSystem::BeginDrag(PointerEvent& pointer, Vector2 way) const {
    const auto taker =
        std::ranges::find_if(pointer.draggable, [way](const auto& object) { return WantsDrag(object, way); });
    if (taker == pointer.draggable.end())
        return;
    const bool followsAnother =
        std::ranges::any_of(pointers, [&](const auto& entry) { return entry.second.dragged == *taker; });
    if (followsAnother)
        return;
    pointer.dragged = *taker;
    pointer.draggable.clear(); // a drag ends with its handler; nobody else takes it up
    pointer.clickable = nullptr;
    if (!(pointer.pressed == pointer.dragged))
        EndPress(pointer);
    Tell(pointer.dragged, &DragHandler::OnBeginDrag, pointer);
}

void EventSystem::EndPress(PointerEvent& pointer) {
    TellEnd(pointer.pressed, &PointerUpHandler::OnPointerUp, pointer);
    pointer.pressed = nullptr;
}

void EventSystem::Release(PointerEvent& pointer, bool isCanceled) {
    EndPress(pointer);
    const GameObject* const under = FindHandler<PointerClickHandler>(pointer.touched.Get());
    if (!isCanceled && under && under == pointer.clickable.Get())
        Tell(pointer.clickable, &PointerClickHandler::OnPointerClick, pointer);
    TellEnd(pointer.dragged, &DragHandler::OnEndDrag, pointer);
    Leave(pointer);
}
