#pragma once

#include "engine/ui/LayoutGroup.hpp"

/// Children in cells of one size, row by row.
class GridLayoutGroup : public LayoutGroup {
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    int columns = 0, rows = 0; // the cells are held to one of them; without, a row has as many as fit
    FIELDS_OF(LayoutGroup, cellSize, spacing, columns, rows)

    LayoutSize WantedSize(Axis axis) const override;
    bool GivesSize(Axis) const override { return true; }

protected:
    LayoutSize SizeOfChild(const Transform&, Axis axis) const override;
    bool PlaceChildren(const std::vector<Child>& children, Axis axis) override;

private:
    /// Of so many cells.
    std::size_t ColumnsFor(std::size_t count) const;
    std::size_t FittingColumns() const;
    float SizeOf(std::size_t cells, Axis axis) const;
};
