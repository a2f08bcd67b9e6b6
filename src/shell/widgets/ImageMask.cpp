#include "shell/widgets/ImageMask.hpp"

#include "engine/Application.hpp"

void ImageMask::Awake() {
    if (!maskTexture && !maskPicture.empty())
        maskTexture = Application::Current().GetRenderer().Textures().Get(maskPicture).Get();
    SetUp();
}

void ImageMask::SetMaskTexture(std::shared_ptr<const Texture> value) {
    maskTexture = std::move(value);
    Remove();
    SetUp();
}

Image& ImageMask::GetImage() {
    if (!image)
        image = GetGameObject().Get<Image>();
    return *image;
}

const std::shared_ptr<Material>& ImageMask::MaskMaterial() {
    if (!maskMaterial) {
        const auto shader = Application::Current().GetRenderer().GetShader("ZEPHYK/StoryDemo/ImageMaskShader");
        maskMaterial = std::make_shared<Material>(Material{.name = "CreatedMaterial", .shader = shader});
    }
    return maskMaterial;
}

void ImageMask::SetUp() {
    if (!maskTexture)
        return;
    GetImage().material = MaskMaterial();
    Material::TextureSlot mask{.texture = maskTexture};
    if (const auto sprite = GetImage().Picture()) { // the mask spans its part of the atlas
        const Rect& part = sprite->uv;
        mask.scale = {1 / part.size.x, 1 / part.size.y};
        mask.offset = -part.min * mask.scale;
    }
    MaskMaterial()->textures["_MaskTex"] = mask;
}

void ImageMask::Remove() {
    maskMaterial = nullptr;
    if (image)
        image->material = nullptr;
}
