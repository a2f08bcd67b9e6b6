#include "engine/ui/Canvas.hpp"

#include "engine/Application.hpp"

#include <algorithm>

void Canvas::FitToScreen() {
    const GameObject* const above = GetGameObject().Parent();
    if (above && above->GetInParent<Canvas>())
        return;
    const Vector2 screen = Application::Current().GetDevice().screen.size;
    const float scale = std::min(screen.x / referenceResolution.x, screen.y / referenceResolution.y);
    Transform& transform = GetTransform();
    transform.SetSize(screen / scale);
    transform.localScale = {scale, scale, scale};
    transform.SetPosition(screen * 0.5f);
}
