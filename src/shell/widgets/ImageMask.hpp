#pragma once

#include "engine/drawing/Material.hpp"
#include "engine/ui/Image.hpp"

#include <memory>
#include <string>

/// Shows the image beside it only where a mask is opaque.
class ImageMask : public Component {
public:
    std::string maskPicture; // the mask's file in "pictures/", for scene files
    FIELDS(maskPicture)

    const std::shared_ptr<const Texture>& MaskTexture() const { return maskTexture; }
    void SetMaskTexture(std::shared_ptr<const Texture> value);
    Image& GetImage();
    const std::shared_ptr<Material>& MaskMaterial();

    void Awake() override;
    void Start() override { SetUp(); }
    void OnDestroy() override { Remove(); }

private:
    void SetUp();
    void Remove();

    std::shared_ptr<const Texture> maskTexture;
    Ref<Image> image;
    std::shared_ptr<Material> maskMaterial;
};
