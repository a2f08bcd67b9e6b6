#include "support/engine/Finger.hpp"
#include "engine/device/Device.hpp"

#include "engine/format/Format.hpp"
#include "engine/ui/Raycast.hpp"

#include <stdexcept>

void Finger::Tap(const GameObject& object) {
    Press(object);
    Release();
}

void Finger::Hold(const GameObject& object, double seconds) {
    Press(object);
    engine.RunSeconds(seconds);
    Release();
}

void Finger::Type(const GameObject& field, const std::string& text) {
    Tap(field);
    Keyboard& keyboard = engine.GetApplication().GetDevice().keyboard;
    if (keyboard.GetStatus() != Keyboard::Status::Visible)
        throw std::runtime_error(field.Name() + " opens no keyboard");
    keyboard.Select(0, keyboard.Text().size());
    keyboard.Type(text);
    keyboard.Close(Keyboard::Status::Done);
    engine.Run(1);
}

void Finger::Press(const GameObject& object) {
    const std::vector<GameObject*> touched = RaycastAll(CenterOf(object));
    const GameObject* const front = touched.empty() ? nullptr : touched.front();
    if (!front || !(front->IsBelow(object) || object.IsBelow(*front))) {
        const std::string taker = front ? front->GetScene().Name() + "/" + front->Name() : "nothing";
        throw std::runtime_error(Format("can't touch {0}: {1} takes a touch at {2:0}, {3:0}",
                                        {object.Name(), taker, CenterOf(object).x, CenterOf(object).y}));
    }
    Press(CenterOf(object));
}

void Finger::Press(Vector2 where) {
    position = where;
    engine.GetApplication().GetDevice().touches.Press(id, position);
    engine.Run(1);
}

void Finger::MoveBy(Vector2 way, int frames) {
    const Vector2 start = position;
    for (int frame = 1; frame <= frames; frame++) {
        position = start + way * (static_cast<float>(frame) / static_cast<float>(frames));
        engine.GetApplication().GetDevice().touches.Move(id, position);
        engine.Run(1);
    }
}

void Finger::Release() {
    engine.GetApplication().GetDevice().touches.Release(id);
    engine.Run(1);
}

void Finger::Swipe(const GameObject& object, Vector2 way, int frames) {
    Press(object);
    MoveBy(way, frames);
    Release();
}

Vector2 Finger::CenterOf(const GameObject& object) {
    const Transform& transform = object.GetTransform();
    return transform.LocalToWorld().Point(transform.LocalRect().Center()).Flat();
}
