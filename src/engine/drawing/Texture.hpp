#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/math/Vector.hpp"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

/// A picture for drawing. Rows lie from the bottom up. It goes into graphics memory when it is first drawn, so any
/// thread can load it and let go of it. That of an asset is as fine there as `Renderer::textureReduction` wants it.
class Texture {
public:
    /// Pixels have four bytes. Without any, it holds whatever is drawn into it later.
    Texture(int width, int height, std::vector<std::uint8_t> pixels = {}, bool hasAlpha = true);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture();

    /// From a PNG or JPEG file's bytes. Throws when they are none.
    static std::shared_ptr<const Texture> FromFile(const std::string& bytes);

    /// As an asset it is a file of "pictures/", named with its ending.
    static std::string FileOf(const std::string& name) { return "pictures/" + name; }
    static std::shared_ptr<const Texture> Read(const std::string& name, const std::string& bytes);
    static Asset<Texture> Named(const std::string& name);

    void Change(int x, int y, int width, int height, const std::uint8_t* pixels);
    /// Of the picture as it was made, however fine it is in graphics memory.
    int Width() const { return width; }
    int Height() const { return height; }
    unsigned Id() const;
    /// Known only of pictures from files.
    bool IsOpaque() const { return isOpaque; }

private:
    using Pixels = std::vector<std::uint8_t>;

    static std::shared_ptr<Texture> Unpack(const std::string& bytes);
    void Reduce() const;
    void Upload() const;

    mutable unsigned id = 0;
    mutable Pixels waiting;        // until it is drawn
    mutable int reduction = 0;     // of what waits, or was drawn last
    std::function<Pixels()> again; // an asset's pixels as they were; none once its source has gone
    int width, height;
    bool hasAlpha;
    bool isOpaque;
};

/// A texture that can be drawn into. Without alpha it stays opaque, whatever is drawn.
class RenderTarget {
public:
    RenderTarget(int width, int height, bool hasAlpha = true);
    RenderTarget(const RenderTarget&) = delete;
    RenderTarget& operator=(const RenderTarget&) = delete;
    ~RenderTarget();

    const std::shared_ptr<const Texture>& Picture() const { return picture; }
    int Width() const { return picture->Width(); }
    int Height() const { return picture->Height(); }

    /// All that is drawn from now on goes into it.
    void Bind() const;
    /// And from now on near things hide what lies behind them.
    void BindWithDepth() const;

    /// As large as it fits, with black beside it.
    void ShowInWindow(Vector2 windowSize) const;
    static Rect PlaceInWindow(Vector2 pictureSize, Vector2 windowSize);

    /// Four bytes a pixel, from the bottom up.
    std::vector<std::uint8_t> ReadPixels() const;
    void WritePng(const std::string& path) const;

private:
    std::shared_ptr<const Texture> picture;
    unsigned frameBuffer = 0;
    mutable unsigned depth = 0; // made when it is first needed
};
