#pragma once

#include "engine/math/Vector.hpp"

#include <cstddef>
#include <vector>

class Texture;
struct Material;

/// What pictures have in common that can be drawn with one call.
struct DrawState {
    const Texture* texture = nullptr;
    const Material* material = nullptr;
    bool isBlended = true;
    float opacity = 1; // below 1 it is drawn by itself first, and then seen as one picture

    friend bool operator==(const DrawState&, const DrawState&) = default;
};

struct DrawnPicture {
    DrawState state;
    Rect bounds; // on the screen
    std::size_t firstVertex = 0, vertexCount = 0;
    std::size_t firstCorner = 0, cornerCount = 0; // of its triangles
};

struct Batch {
    DrawState state;
    Rect bounds;
    std::vector<const DrawnPicture*> pictures;
};

/// Few calls that draw the same as one call for each picture in their order: a picture moves forward to others like it
/// when it overlaps nothing that lies between.
std::vector<Batch> MakeBatches(const std::vector<DrawnPicture>& pictures);
