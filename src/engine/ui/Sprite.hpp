#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/math/Vector.hpp"
#include "engine/ui/Edges.hpp"

#include <memory>
#include <string>

class Texture;

/// A picture for images: a part of a texture, and how it is stretched. Read from "sprites/<name>.json".
struct Sprite {
    Vector2 size{100, 100}; // in pixels of the texture
    Edges border;           // keeps its size when a sliced or tiled image is larger than the sprite
    float pixelsPerUnit = 1;
    Rect uv{{0, 0}, {1, 1}};
    std::string picture;                    // the texture's file in "pictures/"
    std::shared_ptr<const Texture> texture; // plain without one
    FIELDS(size, border, pixelsPerUnit, uv, picture)

    static std::string FileOf(const std::string& name) { return "sprites/" + name + ".json"; }
    /// From the file's text. Throws when that or the picture is no good.
    static std::shared_ptr<const Sprite> Read(const std::string& name, const std::string& text);
    static Asset<Sprite> Named(const std::string& name);
};
