#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/ui/LayoutSource.hpp"

/// Overrules what the other components of an object want. Negative values leave it to them.
class LayoutElement : public ToolkitComponent {
public:
    bool ignoreLayout = false; // no layout group places the object
    float minWidth = -1, minHeight = -1;
    float preferredWidth = -1, preferredHeight = -1;
    float flexibleWidth = -1, flexibleHeight = -1;
    FIELDS(ignoreLayout, minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight)

    /// What it leaves to the others stays as it is. False when that is all.
    bool Overrule(Axis axis, LayoutSize& size) const;
};
