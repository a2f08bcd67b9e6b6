#include "engine/filters/ColorMaps.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/drawing/Camera.hpp"

void RenderingColorMap::Start() {
    if (auto* const camera = GetGameObject().Get<Camera>()) {
        camera->clearMode = ClearMode::Nothing;
        camera->depth = -100; // before all others
        camera->nearClipPlane = 0.01f;
        camera->farClipPlane = 10;
        camera->viewport = {{0, 0}, {1, 1}};
    }
    for (Image* const image : GetGameObject().GetInChildren<Image>())
        _images.push_back(image);
}

void RenderingColorMap::Update() {
    if (_images.size() != _colors.size())
        return;
    for (std::size_t i = 0; i < _images.size(); i++)
        if (_images[i])
            _images[i]->color = _colors[i];
}

Color RenderingGradationMap::Evaluate(float turned, float lit) const {
    const Color a = _Fresnel.Evaluate(turned), b = _Toon.Evaluate(lit);
    return {hardLight(a.r, b.r), hardLight(a.g, b.g), hardLight(a.b, b.b), a.a};
}
