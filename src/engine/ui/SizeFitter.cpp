/*
 * Writes a wanted size into sizeDelta, less what the anchors give: 130 wanted with 100 from the
 * anchors writes 30.
 */
#include "engine/ui/SizeFitter.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/LayoutGroup.hpp"

bool SizeFitter::SetSize(Axis axis, float size) {
    if (LayoutGroup::GivesSizeTo(GetGameObject(), axis))
        return false;
    Transform& transform = GetTransform();
    const float stretched = Along(transform.Size() - transform.sizeDelta, axis); // what the anchors give already
    std::optional<float>& last = written[static_cast<std::size_t>(axis)];
    // Compared with the last value written, not with the present sizeDelta, until Forget clears
    // it.
    if (std::exchange(last, size - stretched) == size - stretched)
        return false;
    Along(transform.sizeDelta, axis) = size - stretched;
    return true;
}
