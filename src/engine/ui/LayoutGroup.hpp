#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"
#include "engine/ui/TextAnchor.hpp"

#include <array>

#include <vector>

/// Overrules what the other components of an object want. Negative values leave it to them.
class LayoutElement : public ToolkitComponent {
public:
    bool ignoreLayout = false;
    float minWidth = -1, minHeight = -1;
    float preferredWidth = -1, preferredHeight = -1;
    float flexibleWidth = -1, flexibleHeight = -1;
    FIELDS(ignoreLayout, minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight)

    /// What it leaves to the others stays as it is.
    void Overrule(Axis axis, LayoutSize& size) const;
};

/// What an object wants along an axis, all its components taken together.
LayoutSize WantedSize(const GameObject& object, Axis axis);

/// Changes the size or the place of its object or of the children.
class LayoutController : public ToolkitComponent {
public:
    void OnEnable() override;
    void OnDisable() override;

    /// Runs after everything below has said what it wants, before anything below is placed.
    virtual void Apply(Axis axis) = 0;

    /// An object needs its own size before its children get theirs.
    virtual bool SetsOwnSize() const { return false; }

protected:
    /// Writes only what differs from what was written last: a child that something else moves meanwhile stays there.
    class Written {
    public:
        bool Differs(std::size_t index, float place, float size);
        void Forget() { values.clear(); }

    private:
        std::vector<Vector2> values;
    };
};

struct Padding {
    float left = 0, right = 0, top = 0, bottom = 0;
    FIELDS(left, right, top, bottom)
};

/// Places the active children, except those that ignore it.
class LayoutGroup : public LayoutController, public LayoutSource {
public:
    Padding padding;
    TextAnchor childAlignment = TextAnchor::UpperLeft;
    FIELDS(padding, childAlignment)

protected:
    const std::vector<Transform*>& CollectChildren() const;
    float PaddingAlong(Axis axis) const;
    float PaddingBefore(Axis axis) const;
    float InnerSize(Axis axis) const;

    /// From the left or the top of the group. Without a size the child keeps its own.
    void Place(std::size_t index, Axis axis, float place, float size = -1);

private:
    mutable std::vector<Transform*> children; // kept to spare allocations
    std::array<Written, 2> written;
};

/// Children in a row or a column.
class LineLayoutGroup : public LayoutGroup {
public:
    float spacing = 0;
    bool childControlWidth = true, childControlHeight = true;
    bool childForceExpandWidth = false, childForceExpandHeight = false;
    bool reverseArrangement = false;
    FIELDS_OF(LayoutGroup, spacing, childControlWidth, childControlHeight, childForceExpandWidth,
              childForceExpandHeight, reverseArrangement)

    LayoutSize WantedSize(Axis axis) const override;
    void Apply(Axis axis) override;

protected:
    explicit LineLayoutGroup(Axis line) : line(line) {}

private:
    LayoutSize SizeOfChild(const Transform& child, Axis axis) const;
    bool Controls(Axis axis) const { return axis == Axis::Horizontal ? childControlWidth : childControlHeight; }
    bool Expands(Axis axis) const { return axis == Axis::Horizontal ? childForceExpandWidth : childForceExpandHeight; }
    void ApplyAlong(Axis axis);
    void ApplyAcross(Axis axis);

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

/// Children in cells of one size, row by row.
class GridLayoutGroup : public LayoutGroup {
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    int columns = 0; // as many as fit when 0
    FIELDS_OF(LayoutGroup, cellSize, spacing, columns)

    LayoutSize WantedSize(Axis axis) const override;
    void Apply(Axis axis) override;

private:
    std::size_t ColumnCount() const;
};

enum class FitMode { Unconstrained, MinSize, PreferredSize };

/// Gives its own object the size that its contents want.
class ContentSizeFitter : public LayoutController {
public:
    FitMode horizontalFit = FitMode::Unconstrained;
    FitMode verticalFit = FitMode::Unconstrained;
    FIELDS(horizontalFit, verticalFit)

    void Apply(Axis axis) override;
    bool SetsOwnSize() const override { return true; }

private:
    std::array<Written, 2> written;
};
