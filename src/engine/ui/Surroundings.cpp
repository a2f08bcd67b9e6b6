#include "engine/ui/Surroundings.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/RectMask.hpp"

#include <algorithm>
#include <array>
#include <limits>

namespace {

template <class T>
const T* GetEnabled(const GameObject& object) {
    const T* const component = object.Get<T>();
    return component && component->Enabled() ? component : nullptr;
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
    if (GetEnabled<RectMask>(object))
        inside.CutAround(object.GetTransform());
    return inside;
}

void Surroundings::CutAround(const Transform& mask) {
    const Matrix toScreen = mask.LocalToWorld();
    const Rect rect = mask.LocalRect();
    const Vector2 low = rect.min, high = rect.Max();
    std::array<Vector2, 4> corners{low, {high.x, low.y}, high, {low.x, high.y}};
    for (Vector2& corner : corners)
        corner = toScreen.Point(corner).Flat();
    const auto [left, right] = std::ranges::minmax(corners, {}, &Vector2::x);
    const auto [lower, upper] = std::ranges::minmax(corners, {}, &Vector2::y);
    const Rect around{{left.x, lower.y}, {right.x - left.x, upper.y - lower.y}};
    clip = clip ? Common(*clip, around) : around;

    const bool isMirrored = Side{corners[0], corners[1] - corners[0]}(corners[2]) < 0;
    for (std::size_t i = 0; i < corners.size(); i++) {
        const Vector2 from = corners[i], way = corners[(i + 1) % corners.size()] - from;
        if (way.x != 0 && way.y != 0)
            sides.push_back({from, isMirrored ? -way : way});
    }
}

bool Surroundings::MayChangeWithin(const GameObject& object) {
    return object.Get<Canvas>() || object.Get<CanvasGroup>() || object.Get<RectMask>();
}

Surroundings Surroundings::Of(const GameObject& object) {
    const GameObject* const parent = object.Parent();
    return (parent ? Of(*parent) : Surroundings()).Within(object);
}

bool Surroundings::IsCutOff(Vector2 point) const {
    return (clip && !clip->Contains(point)) ||
           std::ranges::any_of(sides, [point](const Side& side) { return side(point) < 0; });
}

std::pair<float, int> Surroundings::Layer() const {
    return {camera ? camera->depth : std::numeric_limits<float>::infinity(), canvasOrder};
}
