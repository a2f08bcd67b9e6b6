/*
 * A layout along one axis that is fixed at construction; the two small classes at the end only
 * choose it. WantedSize sums up the children's wishes, so that a group can answer for its size
 * like any other layout source, and PlaceChildren works from the same kind of list.
 */
#pragma once

#include "engine/ui/LayoutGroup.hpp"

/// Children in a row or a column.
class LineLayoutGroup : public LayoutGroup {
public:
    float spacing = 0;
    // Where this is off, a child's present size counts as its wish and its components aren't
    // asked.
    bool childControlWidth = true, childControlHeight = true;
    // Gives each child a flexible size of at least 1, and so a share of the surplus.
    bool childForceExpandWidth = false, childForceExpandHeight = false;
    bool reverseArrangement = false;
    FIELDS_OF(LayoutGroup, spacing, childControlWidth, childControlHeight, childForceExpandWidth,
              childForceExpandHeight, reverseArrangement)

    LayoutSize WantedSize(Axis axis) const override { return Sum(CollectChildren(axis), axis); }
    bool GivesSize(Axis axis) const override {
        return axis == Axis::Horizontal ? childControlWidth : childControlHeight;
    }

protected:
    explicit LineLayoutGroup(Axis line) : line(line) {}

    LayoutSize SizeOfChild(const Transform& child, Axis axis) const override;
    bool PlaceChildren(const std::vector<Child>& children, Axis axis) override;

private:
    LayoutSize Sum(const std::vector<Child>& children, Axis axis) const;
    bool PlaceAlong(const std::vector<Child>& children, Axis axis);
    bool PlaceAcross(const std::vector<Child>& children, Axis axis);

    const Axis line;
};

class HorizontalLayoutGroup : public LineLayoutGroup {
public:
    HorizontalLayoutGroup() : LineLayoutGroup(Axis::Horizontal) {}
};

class VerticalLayoutGroup : public LineLayoutGroup {
public:
    VerticalLayoutGroup() : LineLayoutGroup(Axis::Vertical) {}
};
