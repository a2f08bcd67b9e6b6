#include "engine/ui/Raycast.hpp"

#include "engine/Application.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Graphic.hpp"
#include "engine/ui/RectMask.hpp"

#include <algorithm>
#include <ranges>

namespace {

struct TouchTarget {
    int canvasOrder;
    GameObject* object;
};

bool IsHit(const GameObject& object, Vector2 point) {
    const Transform& transform = object.GetTransform();
    return transform.LocalRect().Contains(transform.LocalToWorld().Inverse().Point(point).Flat());
}

/// In tree order, which is also the order in which they are drawn.
void CollectTargets(GameObject& object, Vector2 point, int canvasOrder, bool isBlocking,
                    std::vector<TouchTarget>& targets) {
    if (!object.ActiveInHierarchy())
        return;
    const RectMask* const mask = object.Get<RectMask>();
    if (mask && mask->Enabled() && !IsHit(object, point))
        return;
    const Canvas* const canvas = object.Get<Canvas>();
    if (canvas && !canvas->Enabled())
        return;
    if (canvas)
        canvasOrder = canvas->OrderWithin(canvasOrder);
    if (const CanvasGroup* group = object.Get<CanvasGroup>())
        isBlocking = group->blocksRaycasts && (isBlocking || group->ignoreParentGroups);
    const Graphic* graphic = object.Get<Graphic>();
    if (graphic && graphic->Enabled() && graphic->raycastTarget && isBlocking && IsHit(object, point))
        targets.emplace_back(canvasOrder, &object);
    for (const auto& child : object.Children())
        CollectTargets(*child, point, canvasOrder, isBlocking, targets);
}

}

std::vector<GameObject*> RaycastAll(Vector2 screenPosition) {
    std::vector<TouchTarget> targets;
    for (const auto& scene : Application::Current().GetScenes().Loaded())
        CollectTargets(scene->Root(), screenPosition, 0, true, targets);
    std::ranges::stable_sort(targets, {}, &TouchTarget::canvasOrder);
    std::vector<GameObject*> objects;
    for (const TouchTarget& target : std::views::reverse(targets))
        objects.push_back(target.object);
    return objects;
}
