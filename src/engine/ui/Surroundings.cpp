#include "engine/ui/Surroundings.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/RectMask.hpp"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

template <class T>
const T* GetEnabled(const GameObject& object) {
    const T* const component = object.Get<T>();
    return component && component->Enabled() ? component : nullptr;
}

/// Masks lie straight, so that two corners tell all.
Rect OnScreen(const Transform& transform) {
    const Matrix toScreen = transform.LocalToWorld();
    const Rect rect = transform.LocalRect();
    const Vector2 a = toScreen.Point(rect.min).Flat(), b = toScreen.Point(rect.Max()).Flat();
    const Vector2 low{std::min(a.x, b.x), std::min(a.y, b.y)};
    return {low, {std::abs(b.x - a.x), std::abs(b.y - a.y)}};
}

Rect Common(const Rect& a, const Rect& b) {
    const Vector2 low{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)};
    const Vector2 high{std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y)};
    return {low, {std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)}};
}

}

Surroundings Surroundings::Within(const GameObject& object) const {
    Surroundings inside = *this;
    inside.isShown = isShown && object.Active();
    if (const Canvas* canvas = object.Get<Canvas>()) {
        inside.isShown = inside.isShown && canvas->Enabled();
        inside.canvasOrder = canvas->OrderWithin(canvasOrder);
        if (!camera && canvas->camera) {
            inside.camera = canvas->camera.Get();
            inside.isShown = inside.isShown && inside.camera->IsActiveAndEnabled();
        }
    }
    if (const auto* group = GetEnabled<CanvasGroup>(object)) {
        const bool isFree = group->ignoreParentGroups;
        inside.alpha = group->alpha * (isFree ? 1 : alpha);
        inside.isInteractable = group->interactable && (isFree || isInteractable);
        inside.takesTouches = group->blocksRaycasts && (isFree || takesTouches);
    }
    if (GetEnabled<RectMask>(object)) {
        const Rect mask = OnScreen(object.GetTransform());
        inside.clip = clip ? Common(*clip, mask) : mask;
    }
    return inside;
}

bool Surroundings::MayChangeWithin(const GameObject& object) {
    return object.Get<Canvas>() || object.Get<CanvasGroup>() || object.Get<RectMask>();
}

Surroundings Surroundings::Of(const GameObject& object) {
    const GameObject* const parent = object.Parent();
    return (parent ? Of(*parent) : Surroundings()).Within(object);
}

std::pair<float, int> Surroundings::Layer() const {
    return {camera ? camera->depth : std::numeric_limits<float>::infinity(), canvasOrder};
}
