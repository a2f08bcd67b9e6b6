#pragma once

#include "engine/math/Vector.hpp"

/// A component that lets some touches through to what lies below, on its object and on all that lies in it.
class TouchFilter {
public:
    virtual ~TouchFilter() = default;
    virtual bool TakesTouch(Vector2 screenPosition) const = 0;
};
