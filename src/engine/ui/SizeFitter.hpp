#pragma once

#include "engine/ui/LayoutController.hpp"

#include <array>
#include <optional>

/// Gives its own object a size, except where a layout group above does that.
class SizeFitter : public LayoutController {
public:
    void Forget() override { written = {}; }

protected:
    bool SetSize(Axis axis, float size);

private:
    std::array<std::optional<float>, 2> written;
};
