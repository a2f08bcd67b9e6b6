#pragma once

#include "engine/ui/ScrollRect.hpp"
#include "engine/ui/SizeFitter.hpp"

#include <algorithm>
#include <optional>

/// Lies under a list, and ends below its last entry. It never gets higher than it was made for this screen.
class ListPanel : public SizeFitter {
public:
    float leastHeight = 320; // room to say that there is nothing
    FIELDS(leastHeight)

    bool Apply(Axis axis) override {
        if (!view)
            if (const auto views = GetGameObject().GetInChildren<ScrollRect>(true); !views.empty())
                view = views.front(); // those in it belong to its entries
        if (axis == Axis::Horizontal || !view)
            return false;
        const float height = GetTransform().Size().y;
        const float stretched = height - GetTransform().sizeDelta.y;
        mostHeight = mostHeight.value_or(GetTransform().sizeDelta.y);
        const float around = height - view->GetTransform().Size().y;
        return SetSize(axis, std::clamp(around + view->content->Size().y, leastHeight, *mostHeight + stretched));
    }
    bool FollowsContents() const override { return true; }

private:
    std::optional<float> mostHeight; // beyond what is stretched
    Ref<ScrollRect> view;
};
