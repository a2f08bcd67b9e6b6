#pragma once

#include "engine/core/ToolkitComponent.hpp"

#include <array>
#include <memory>

class RenderTarget;

/// Beside a camera that clears its picture: the edges of the meshes that it sees are smooth, if the device can do that.
class SmoothEdges : public ToolkitComponent {
public:
    bool needsChip = false; // where the processor paints, they would take as long as all else
    FIELDS(needsChip)

    /// What is drawn from now on goes into finer buffers, with depth, as large as the target. False when there are
    /// none.
    bool Bind(const RenderTarget& target);
    /// From them into the target, which has alpha: this part of it, from x and y on.
    void CopyTo(const RenderTarget& target, const std::array<int, 4>& part) const;

    void OnDisable() override { buffers = nullptr; }

private:
    struct Buffers;

    std::shared_ptr<Buffers> buffers;
};
