#pragma once

#include "engine/core/Component.hpp"
#include "engine/drawing/Texture.hpp"

#include <memory>
#include <string>

class Image;

/// Cuts an image by a picture: it is as opaque as the mask is there.
class ImageMask : public Component {
public:
    std::string maskPicture; // the file in "pictures/"
    FIELDS(maskPicture)

    const std::shared_ptr<const Texture>& MaskTexture() const { return maskTexture; }
    void SetMaskTexture(std::shared_ptr<const Texture> texture);

    void Awake() override;
    void Start() override { SetUpMask(); } // the image may have another sprite by now
    void OnDestroy() override { RemoveMask(); }

private:
    void SetUpMask();
    void RemoveMask();

    std::shared_ptr<const Texture> maskTexture;
};
