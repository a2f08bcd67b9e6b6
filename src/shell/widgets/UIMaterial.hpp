#pragma once

#include "engine/Application.hpp"
#include "engine/drawing/Renderer.hpp"

/// The materials that screens share.
class UIMaterial : public Component {
public:
    FIELDS()

    /// For what can't be used now.
    const std::shared_ptr<const Material>& Grayscale() {
        if (!Grayscale_)
            Grayscale_ = std::make_shared<const Material>(
                Material{.shader = Application::Current().GetRenderer().GetShader("Grayscale")});
        return Grayscale_;
    }

private:
    std::shared_ptr<const Material> Grayscale_;
};
