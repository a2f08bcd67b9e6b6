#include "engine/ui/ContentSizeFitter.hpp"

#include "engine/ui/LayoutSource.hpp"

bool ContentSizeFitter::Apply(Axis axis) {
    const FitMode mode = axis == Axis::Horizontal ? horizontalFit : verticalFit;
    if (mode == FitMode::Unconstrained)
        return false;
    LayoutSize wanted;
    return AskSize(GetGameObject(), axis, wanted) &&
           SetSize(axis, mode == FitMode::MinSize ? wanted.min : wanted.preferred);
}
