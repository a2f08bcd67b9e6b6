#pragma once

#include "engine/drawing/Batches.hpp"
#include "engine/ui/Mesh.hpp"

#include <vector>

class Camera;
class Scenes;

/// All that the canvases show at this moment, from back to front, in places of the screen.
struct DrawnScene {
    struct Shown {
        int canvasOrder = 0;
        const Camera* camera = nullptr;
        DrawnPicture picture;
    };

    std::vector<Vertex> vertices;
    std::vector<Shown> all;

    DrawnScene(const Scenes& scenes, const Texture& white, Vector2 whiteSpot, Vector2 screen);

    /// What this camera draws, without what something opaque hides.
    std::vector<DrawnPicture> SeenBy(const Camera* camera) const;

private:
    Rect screen;
};
