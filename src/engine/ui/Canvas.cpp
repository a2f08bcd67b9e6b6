#include "engine/ui/Canvas.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"

#include <algorithm>

bool Canvas::IsOutermost() const {
    const GameObject* const above = GetGameObject().Parent();
    return !above || !above->GetInParent<Canvas>();
}

void Canvas::FitToScreen() {
    if (!IsOutermost())
        return;
    const Vector2 screen = Application::Current().GetDevice().screen.size;
    const float scale = std::min(screen.x / referenceResolution.x, screen.y / referenceResolution.y);
    Transform& transform = GetTransform();
    transform.SetSize(screen / scale);
    transform.localScale = {scale, scale, scale};
    transform.SetPosition(screen * 0.5f);
    fitted = {screen, referenceResolution};
}

bool Canvas::Apply(Axis) {
    const Vector2 screen = Application::Current().GetDevice().screen.size;
    if (fitted == Fitted{screen, referenceResolution} || !IsOutermost())
        return false;
    FitToScreen();
    return true;
}
