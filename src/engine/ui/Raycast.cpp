/*
 * Finds what lies under a screen position. RaycastAll walks the tree of each built scene,
 * CollectTargets gathers the graphics that are hit while Surroundings carries down what the
 * parents impose, and the result is sorted by layer. PlaceOn turns the screen position into an
 * object's own coordinates for the hit test.
 */
#include "engine/ui/Raycast.hpp"

#include "engine/Application.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/Graphic.hpp"
#include "engine/ui/Surroundings.hpp"
#include "engine/ui/TouchFilter.hpp"

#include <algorithm>
#include <ranges>

namespace {

struct TouchTarget {
    std::pair<float, int> layer;
    GameObject* object;
};

bool IsHit(const GameObject& object, Vector2 point) {
    const std::optional<Vector2> place = PlaceOn(object.GetTransform(), point);
    return place && object.GetTransform().LocalRect().Contains(*place);
}

/// In tree order, which is also the order in which they are drawn.
void CollectTargets(GameObject& object, Vector2 point, const Surroundings& outer, std::vector<TouchTarget>& targets) {
    const Surroundings here = outer.Within(object);
    // A camera with a target doesn't draw to the screen, so a screen position means nothing below
    // it.
    const bool isOnScreen = !here.camera || !here.camera->target;
    // Leaving here skips all children too, whereas a graphic that merely takes no touch still lets
    // its children be tried.
    if (!here.isShown || !isOnScreen || here.IsCutOff(point))
        return;
    if (const TouchFilter* const filter = object.Get<TouchFilter>(); filter && !filter->TakesTouch(point))
        return;
    const Graphic* graphic = object.Get<Graphic>();
    if (graphic && graphic->Enabled() && graphic->raycastTarget && here.takesTouches && IsHit(object, point))
        targets.emplace_back(here.Layer(), &object);
    for (const auto& child : object.Children())
        CollectTargets(*child, point, here, targets);
}

}

std::vector<GameObject*> RaycastAll(Vector2 screenPosition) {
    std::vector<TouchTarget> targets;
    for (const auto& scene : Application::Current().GetScenes().Loaded())
        if (scene->IsBuilt())
            CollectTargets(scene->Root(), screenPosition, {}, targets);
    // Stable, so that equal layers keep their tree order; read backwards, the one drawn last then
    // comes first.
    std::ranges::stable_sort(targets, {}, &TouchTarget::layer);
    std::vector<GameObject*> objects;
    for (const TouchTarget& target : std::views::reverse(targets))
        objects.push_back(target.object);
    return objects;
}

std::optional<Vector2> PlaceOn(const Transform& transform, Vector2 screenPosition) {
    const Matrix toWorld = transform.LocalToWorld();
    const Vector2 x = toWorld.axes[0].Flat(), y = toWorld.axes[1].Flat();
    const Vector2 way = screenPosition - toWorld.origin.Flat();
    // Solves way = a * x + b * y. With x = (2, 0), y = (0, 2) and way = (10, 6) the area is 4 and
    // the place (5, 3). An area of 0 means the axes have collapsed into a line or a point, and no
    // answer exists.
    const float area = x.x * y.y - x.y * y.x;
    if (area == 0)
        return std::nullopt;
    return Vector2{(way.x * y.y - way.y * y.x) / area, (way.y * x.x - way.x * x.y) / area};
}
