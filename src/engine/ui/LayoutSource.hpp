#pragma once

#include "engine/ui/Axis.hpp"

class GameObject;

/// How much room something wants along an axis. Flexible parts share what is left over.
struct LayoutSize {
    float min = 0, preferred = 0, flexible = 0;
};

/// A component that says how much room its object wants: a text, a layout group.
class LayoutSource {
public:
    virtual ~LayoutSource() = default;

    /// The height may depend on the width that the object has by then.
    virtual LayoutSize WantedSize(Axis axis) const = 0;
};

/// What an object wants along an axis, all its components taken together. False when none says anything, as for a
/// picture: then the size stays as the caller has set it.
bool AskSize(const GameObject& object, Axis axis, LayoutSize& size);
