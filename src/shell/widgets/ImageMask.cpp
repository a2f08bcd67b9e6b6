#include "shell/widgets/ImageMask.hpp"

#include "engine/Application.hpp"
#include "engine/ui/Image.hpp"

void ImageMask::Awake() {
    if (!maskPicture.empty() && !maskTexture)
        maskTexture = Application::Current().GetRenderer().Textures().Get(maskPicture).Get();
    SetUpMask();
}

void ImageMask::SetMaskTexture(std::shared_ptr<const Texture> texture) {
    maskTexture = std::move(texture);
    RemoveMask();
    SetUpMask();
}

void ImageMask::SetUpMask() {
    Image* const image = GetGameObject().Get<Image>();
    if (!image || !maskTexture)
        return;
    Material::TextureSlot slot{maskTexture, {1, 1}, {}};
    if (const auto sprite = image->Picture()) { // the mask spans the sprite, not the whole texture that it is a part of
        slot.scale = {1 / sprite->uv.size.x, 1 / sprite->uv.size.y};
        slot.offset = -sprite->uv.min * slot.scale;
    }
    const auto shader = Application::Current().GetRenderer().GetShader("ZEPHYK/StoryDemo/ImageMaskShader");
    image->material = std::make_shared<const Material>(
        Material{.shader = shader, .keywords = {}, .values = {}, .textures = {{"_MaskTex", slot}}});
}

void ImageMask::RemoveMask() {
    if (Image* const image = GetGameObject().Get<Image>())
        image->material = nullptr;
}
