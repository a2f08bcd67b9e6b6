#include "graphics/camera/AspectCamera.hpp"

#include "engine/Application.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Camera.hpp"

#include <algorithm>

void AspectCamera::Update() {
    constexpr float TABLET = 4 / 3.0f, PHONE = 16 / 9.0f, TALLEST_TABLET = 1.35f; // height by width
    const Vector2 screen = Application::Current().GetDevice().screen.size;
    const float height = screen.y / screen.x, shape = height < TALLEST_TABLET ? TABLET : PHONE;
    const Vector2 part{std::min(height / shape, 1.0f), std::min(shape / height, 1.0f)};
    GetGameObject().Get<Camera>()->viewport = {(Vector2{1, 1} - part) * 0.5f, part};
}
