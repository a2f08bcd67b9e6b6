#pragma once

#include <memory>

class Renderer;
class RenderTarget;
class Texture;

/// A copy of the picture at a quarter of its size, blurred so many times, with this part of its colours gone. Drawn
/// over the screen it covers what it shows, and costs less than that did.
std::shared_ptr<RenderTarget> Blur(Renderer& renderer, const Texture& picture, int times, float grayRate = 0);

/// The same for who blurs often, and keeps the pictures that this takes.
struct BlurredPicture {
    std::shared_ptr<RenderTarget> blurred, between;

    const RenderTarget& Draw(Renderer& renderer, const Texture& picture, int times, float grayRate);
};
