#include "engine/ui/GridLayoutGroup.hpp"

#include "engine/core/GameObject.hpp"

#include <algorithm>
#include <cmath>

namespace {

std::size_t DivideUp(std::size_t count, std::size_t divisor) {
    return (count + divisor - 1) / divisor;
}

}

std::size_t GridLayoutGroup::FittingColumns() const {
    constexpr float ROUNDING = 0.001f;
    constexpr float MOST = 10'000;
    const float step = cellSize.x + spacing.x;
    const float room = Size(Axis::Horizontal) - padding.Along(Axis::Horizontal) + spacing.x + ROUNDING;
    return static_cast<std::size_t>(step > 0 ? std::clamp(room / step, 1.0f, MOST) : MOST);
}

std::size_t GridLayoutGroup::ColumnsFor(std::size_t count) const {
    if (columns > 0)
        return static_cast<std::size_t>(columns);
    return rows > 0 ? std::max<std::size_t>(DivideUp(count, static_cast<std::size_t>(rows)), 1) : FittingColumns();
}

float GridLayoutGroup::SizeOf(std::size_t cells, Axis axis) const {
    const float gaps = cells > 0 ? static_cast<float>(cells - 1) * Along(spacing, axis) : 0;
    return static_cast<float>(cells) * Along(cellSize, axis) + gaps + padding.Along(axis);
}

LayoutSize GridLayoutGroup::WantedSize(Axis axis) const {
    const std::size_t count = CollectChildren(axis).size();
    if (axis == Axis::Horizontal && columns <= 0 && rows <= 0) {
        // Its present width must not decide: once narrow, it would stay so. It prefers to be about square.
        const auto side = static_cast<std::size_t>(std::ceil(std::sqrt(static_cast<float>(count))));
        return {SizeOf(std::min<std::size_t>(count, 1), axis), SizeOf(side, axis), 0};
    }
    const std::size_t inRow = ColumnsFor(count);
    const float size = SizeOf(axis == Axis::Horizontal ? std::min(inRow, count) : DivideUp(count, inRow), axis);
    return {size, size, 0};
}

LayoutSize GridLayoutGroup::SizeOfChild(const Transform&, Axis axis) const {
    const float size = Along(cellSize, axis);
    return {size, size, 0};
}

bool GridLayoutGroup::PlaceChildren(const std::vector<Child>& children, Axis axis) {
    const std::size_t count = children.size();
    const std::size_t inRow = ColumnsFor(count);
    const std::size_t taken = axis == Axis::Horizontal ? std::min(inRow, count) : DivideUp(count, inRow);
    const float unused = std::max(Size(axis) - SizeOf(taken, axis), 0.0f);
    const float start = padding.Before(axis) + unused * AlignmentAlong(childAlignment, axis);
    bool isNew = false;
    for (std::size_t i = 0; i < count; i++) {
        const std::size_t cell = axis == Axis::Horizontal ? i % inRow : i / inRow;
        const float step = Along(cellSize, axis) + Along(spacing, axis);
        isNew |= Place(i, axis, start + static_cast<float>(cell) * step, Along(cellSize, axis));
    }
    return isNew;
}
