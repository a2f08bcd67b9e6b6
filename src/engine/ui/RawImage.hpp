#pragma once

#include "engine/ui/Graphic.hpp"

#include <memory>

class Texture;

/// Shows a texture as it is: a part of the scene that a camera has drawn, or a picture from the network.
class RawImage : public Graphic {
public:
    std::shared_ptr<const Texture> texture;
    Rect uvRect{{0, 0}, {1, 1}};
    FIELDS_OF(Graphic, uvRect)

protected:
    void FillMesh(Mesh& mesh) const override;
    std::optional<Rect> OwnReach() const override { return GetTransform().LocalRect(); }
};
