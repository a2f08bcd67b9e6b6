#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/drawing/Renderer.hpp"

/// Changes the whole picture of the camera beside it. Several follow each other in the order of the components.
class ImageFilter : public ToolkitComponent {
public:
    /// Fills the target from the picture. An overlay, which costs less, gets no picture and changes what the target
    /// has.
    virtual void Draw(Renderer& renderer, const Texture* picture, const RenderTarget& target) = 0;
    virtual bool IsOverlay() const { return false; }

    /// The target that is kept here, made anew when it has another size.
    static const RenderTarget& Sized(std::shared_ptr<RenderTarget>& kept, int width, int height) {
        if (!kept || kept->Width() != width || kept->Height() != height)
            kept = std::make_shared<RenderTarget>(width, height);
        return *kept;
    }
};
