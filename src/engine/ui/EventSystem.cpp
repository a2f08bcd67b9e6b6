#include "engine/ui/EventSystem.hpp"

#include "engine/Application.hpp"
#include "engine/ui/Raycast.hpp"

namespace {

constexpr float DRAG_THRESHOLD = 20; // in screen pixels

/// Here or above, the first object with an enabled component that handles this.
template <class Handler, class Accepts>
GameObject* FindHandler(GameObject* object, Accepts&& accepts) {
    for (; object; object = object->Parent())
        for (const auto& component : object->Components()) {
            const auto* handler = dynamic_cast<const Handler*>(component.get());
            if (handler && component->IsActiveAndEnabled() && accepts(*handler))
                return object;
        }
    return nullptr;
}

template <class Handler>
GameObject* FindHandler(GameObject* object) {
    return FindHandler<Handler>(object, [](const Handler&) { return true; });
}

/// Handlers that were switched off meanwhile are told too: what was entered or pressed must also end.
template <class Handler>
void Tell(const Ref<GameObject>& object, void (Handler::*event)(const PointerEvent&), const PointerEvent& pointer) {
    for (std::size_t i = 0; object && i < object->Components().size(); i++)
        if (auto* handler = dynamic_cast<Handler*>(object->Components()[i].get()))
            Guard("pointer event", [&] { (handler->*event)(pointer); });
}

}

void EventSystem::Step() {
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
    GameObject* const under = FindHandler<PointerEnterHandler>(pointer.touched.Get());
    GameObject* const left = FindHandler<PointerExitHandler>(pointer.touched.Get());
    GameObject* const entered = under ? under : left;
    if (pointer.entered.Get() == entered && entered)
        return;
    Leave(pointer);
    pointer.entered = entered;
    Tell(pointer.entered, &PointerEnterHandler::OnPointerEnter, pointer);
}

void EventSystem::Leave(PointerEvent& pointer) {
    Tell(pointer.entered, &PointerExitHandler::OnPointerExit, pointer);
    pointer.entered = nullptr;
}

void EventSystem::Press(PointerEvent& pointer) {
    pointer.touchedFirst = pointer.touched;
    pointer.pressed = FindHandler<PointerDownHandler>(pointer.touched.Get());
    pointer.clickable = FindHandler<PointerClickHandler>(pointer.touched.Get());
    Tell(pointer.pressed, &PointerDownHandler::OnPointerDown, pointer);
}

void EventSystem::Drag(PointerEvent& pointer) {
    const Vector2 way = pointer.position - pointer.pressPosition;
    if (!pointer.dragged && way.Length() > DRAG_THRESHOLD) {
        pointer.dragged = FindHandler<DragHandler>(
            pointer.touchedFirst.Get(), [way](const DragHandler& handler) { return handler.WantsDrag(way); });
        if (pointer.dragged && !(pointer.pressed == pointer.dragged))
            EndPress(pointer);
        if (pointer.dragged)
            pointer.clickable = nullptr;
        Tell(pointer.dragged, &DragHandler::OnBeginDrag, pointer);
    }
    if (pointer.dragged && !(pointer.delta == Vector2()))
        Tell(pointer.dragged, &DragHandler::OnDrag, pointer);
}

void EventSystem::EndPress(PointerEvent& pointer) {
    Tell(pointer.pressed, &PointerUpHandler::OnPointerUp, pointer);
    pointer.pressed = nullptr;
}

void EventSystem::Release(PointerEvent& pointer, bool isCanceled) {
    EndPress(pointer);
    const GameObject* const under = FindHandler<PointerClickHandler>(pointer.touched.Get());
    if (!isCanceled && under && under == pointer.clickable.Get())
        Tell(pointer.clickable, &PointerClickHandler::OnPointerClick, pointer);
    Tell(pointer.dragged, &DragHandler::OnEndDrag, pointer);
    Leave(pointer);
}
