#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/ui/Axis.hpp"

/// Changes the size or the place of its object or of the children. It compares what it would write with what it wrote
/// last, and writes only what is new: so something that is moved by others meanwhile stays where they put it.
class LayoutController : public ToolkitComponent {
public:
    void OnEnable() override;
    void OnDisable() override;

    /// False when nothing was new.
    virtual bool Apply(Axis axis) = 0;

    /// From now on everything is new.
    virtual void Forget() = 0;

    /// It makes its object as large as the contents want, so it comes before whatever gives the object its place.
    virtual bool FollowsContents() const { return false; }
};
