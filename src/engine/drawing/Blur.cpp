#include "engine/drawing/Blur.hpp"

#include "engine/drawing/Renderer.hpp"

#include <algorithm>

std::shared_ptr<RenderTarget> Blur(Renderer& renderer, const Texture& picture, int times, float grayRate) {
    BlurredPicture made;
    made.Draw(renderer, picture, times, grayRate);
    return made.blurred;
}

const RenderTarget& BlurredPicture::Draw(Renderer& renderer, const Texture& picture, int times, float grayRate) {
    constexpr int SHRINK = 4;
    const int width = std::max(picture.Width() / SHRINK, 1), height = std::max(picture.Height() / SHRINK, 1);
    for (std::shared_ptr<RenderTarget>* const kept : {&blurred, &between})
        if (!*kept || (*kept)->Width() != width || (*kept)->Height() != height)
            *kept = std::make_shared<RenderTarget>(width, height, false);
    const RenderTarget &to = *blurred, &other = *between;
    Material material{.shader = renderer.GetShader("Blur")};
    material.values["_GrayRate"] = {grayRate};
    material.values["_Offsets"] = {1 / static_cast<float>(picture.Width()), 1 / static_cast<float>(picture.Height())};
    renderer.Copy(picture, to, material, 0);
    for (int i = 0; i < times; i++) {
        material.values["_Offsets"] = {1 / static_cast<float>(width), 0};
        renderer.Copy(*to.Picture(), other, material, 1);
        material.values["_Offsets"] = {0, 1 / static_cast<float>(height)};
        renderer.Copy(*other.Picture(), to, material, 1);
    }
    return to;
}
