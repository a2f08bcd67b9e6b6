#include "shell/widgets/ImageMask.hpp"

#include "engine/Application.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/ui/Image.hpp"

void ImageMask::Awake() {
    if (!maskPicture.empty() && !maskTexture)
        maskTexture = Asset<Texture>::Load(maskPicture).Get();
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
    const auto shader = Application::Current().GetRenderer().GetShader("ZEPHYK/StoryDemo/ImageMaskShader");
    image->material = std::make_shared<const Material>(Material{
        .shader = shader, .keywords = {}, .values = {}, .textures = {{"_MaskTex", image->SlotAcross(maskTexture)}}});
}

void ImageMask::RemoveMask() {
    if (Image* const image = GetGameObject().Get<Image>())
        image->material = nullptr;
}
