/*
 * Lays children out one after another along `line`, and each by itself across it. SizeOfChild
 * turns a child into a wish, Sum joins the wishes into the group's own, and PlaceChildren gives
 * out the real room through PlaceAlong or PlaceAcross. PlaceAlong starts from Sum as well, so
 * padding and gaps count the same in measuring and in placing.
 */
#include "engine/ui/LineLayoutGroup.hpp"

#include "engine/core/GameObject.hpp"

#include <algorithm>

LayoutSize LineLayoutGroup::SizeOfChild(const Transform& child, Axis axis) const {
    const bool expands = axis == Axis::Horizontal ? childForceExpandWidth : childForceExpandHeight;
    LayoutSize size;
    if (!GivesSize(axis) || !expands) // else its own size must not count as a wish: it would never shrink again
        size.min = size.preferred = Along(child.Size(), axis);
    // Without an answer the size stays as set above: the child's present one, or zero if it
    // expands and lives on the surplus alone.
    if (GivesSize(axis))
        AskSize(child.GetGameObject(), axis, size);
    if (expands)
        size.flexible = std::max(size.flexible, 1.0f);
    return size;
}

// Along the line wishes add up, across it the largest counts: 30 and 50 with a spacing of 10 and a
// padding of 4 want 94 along and 54 across.
LayoutSize LineLayoutGroup::Sum(const std::vector<Child>& children, Axis axis) const {
    const bool isAlong = axis == line;
    LayoutSize sum;
    for (const auto& [transform, size] : children) {
        sum.min = isAlong ? sum.min + size.min : std::max(sum.min, size.min);
        sum.preferred = isAlong ? sum.preferred + size.preferred : std::max(sum.preferred, size.preferred);
        sum.flexible = isAlong ? sum.flexible + size.flexible : std::max(sum.flexible, size.flexible);
    }
    // The check for no children keeps the unsigned size() - 1 from wrapping around.
    const float gaps = isAlong && !children.empty() ? spacing * static_cast<float>(children.size() - 1) : 0;
    sum.min += padding.Along(axis) + gaps;
    sum.preferred += padding.Along(axis) + gaps;
    return sum;
}

bool LineLayoutGroup::PlaceChildren(const std::vector<Child>& children, Axis axis) {
    return axis == line ? PlaceAlong(children, axis) : PlaceAcross(children, axis);
}

/// Every child gets its least size, then its share of the preferred one, then of what is left over.
bool LineLayoutGroup::PlaceAlong(const std::vector<Child>& children, Axis axis) {
    const LayoutSize wanted = Sum(children, axis);
    const float available = Size(axis);
    const float range = wanted.preferred - wanted.min;
    // With 40 as the least, 100 preferred and 70 available, each child gets half of the way
    // between its two sizes. Below the least the ratio stays 0 and the children run over the end.
    const float ratio = range > 0 ? std::clamp((available - wanted.min) / range, 0.0f, 1.0f) : 1;
    const float surplus = std::max(available - wanted.preferred, 0.0f);
    const float flexibleUnit = wanted.flexible > 0 ? surplus / wanted.flexible : 0;
    const float unused = wanted.flexible > 0 ? 0 : surplus;

    bool isNew = false;
    float place = padding.Before(axis) + unused * AlignmentAlong(childAlignment, axis);
    for (std::size_t i = 0; i < children.size(); i++) {
        const std::size_t index = reverseArrangement ? children.size() - 1 - i : i;
        const LayoutSize& size = children[index].size;
        const float room = size.min + (size.preferred - size.min) * ratio + size.flexible * flexibleUnit;
        isNew |= Place(index, axis, place, room);
        place += room + spacing;
    }
    return isNew;
}

// Children don't compete here: of 100 available, one that prefers 60 gets 60, a flexible one 100,
// and one that needs at least 120 runs over.
bool LineLayoutGroup::PlaceAcross(const std::vector<Child>& children, Axis axis) {
    const float available = Size(axis) - padding.Along(axis);
    bool isNew = false;
    for (std::size_t i = 0; i < children.size(); i++) {
        const LayoutSize& size = children[i].size;
        const float wanted = size.flexible > 0 ? available : std::min(available, size.preferred);
        const float room = std::max(wanted, size.min);
        const float start = padding.Before(axis) + (available - room) * AlignmentAlong(childAlignment, axis);
        isNew |= Place(i, axis, start, room);
    }
    return isNew;
}
