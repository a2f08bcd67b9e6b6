#pragma once

#include "engine/ui/Edges.hpp"
#include "engine/ui/LayoutController.hpp"
#include "engine/ui/LayoutSource.hpp"
#include "engine/ui/TextAnchor.hpp"

#include <array>
#include <cstdint>
#include <vector>

/// Places the active children, except those that ignore it.
class LayoutGroup : public LayoutController, public LayoutSource {
public:
    Edges padding;
    TextAnchor childAlignment = TextAnchor::UpperLeft;
    FIELDS(padding, childAlignment)

    bool Apply(Axis axis) override;
    void Forget() override;

    /// Otherwise the children have their own size, and only get a place.
    virtual bool GivesSize(Axis axis) const = 0;

    /// A group above gives this object its size, so nothing else may.
    static bool GivesSizeTo(const GameObject& object, Axis axis);

protected:
    struct Child {
        Transform* transform;
        LayoutSize size;
    };

    virtual LayoutSize SizeOfChild(const Transform& child, Axis axis) const = 0;
    virtual bool PlaceChildren(const std::vector<Child>& children, Axis axis) = 0;

    /// Those that take part, with what they want.
    const std::vector<Child>& CollectChildren(Axis axis) const;
    float Size(Axis axis) const;

    /// Gives a child its room, or a place in it. The start is seen from the left or the top of the group.
    bool Place(std::size_t index, Axis axis, float start, float room);

private:
    struct Placed {
        std::int32_t child = 0;
        float place = 0, size = 0;

        friend bool operator==(const Placed&, const Placed&) = default;
    };

    mutable std::vector<Child> children; // kept to spare allocations
    std::array<std::vector<Placed>, 2> placed;
};
