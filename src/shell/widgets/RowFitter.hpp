#pragma once

#include "engine/ui/LayoutSource.hpp"
#include "engine/ui/SizeFitter.hpp"

#include <algorithm>
#include <optional>

/// Beside the layout group of a row that may hold more than it was made for. Then the row gets wider, so that a view
/// around it can scroll; it begins where its pivot lies.
class RowFitter : public SizeFitter {
public:
    bool isWhole = false; // all of it must be seen: a row that gets too wide is drawn smaller
    FIELDS(isWhole)

    bool Apply(Axis axis) override {
        LayoutSize wanted;
        if (axis == Axis::Vertical || !AskSize(GetGameObject(), axis, wanted))
            return false;
        Transform& row = GetTransform();
        madeWidth = madeWidth.value_or(row.sizeDelta.x);
        const float room = row.Size().x - row.sizeDelta.x + *madeWidth;
        const float width = std::max(room, wanted.preferred);
        if (isWhole)
            row.localScale = {room / width, room / width, 1};
        return SetSize(axis, width);
    }
    bool FollowsContents() const override { return true; }

private:
    std::optional<float> madeWidth; // beyond what is stretched
};
