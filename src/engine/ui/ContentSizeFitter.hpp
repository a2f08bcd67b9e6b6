#pragma once

#include "engine/ui/SizeFitter.hpp"

enum class FitMode { Unconstrained, MinSize, PreferredSize };

/// Makes its object as large as its contents want.
class ContentSizeFitter : public SizeFitter {
public:
    FitMode horizontalFit = FitMode::Unconstrained;
    FitMode verticalFit = FitMode::Unconstrained;
    FIELDS(horizontalFit, verticalFit)

    bool Apply(Axis axis) override;
    bool FollowsContents() const override { return true; }
};
