#pragma once

#include "engine/drawing/Batches.hpp"
#include "engine/ui/Mesh.hpp"

#include <limits>
#include <vector>

class Camera;
class MeshRenderer;
class Scenes;

/// All that the canvases show at this moment, from back to front, in places of the screen.
struct DrawnScene {
    struct Shown {
        int canvasOrder = 0;
        const Camera* camera = nullptr;
        DrawnPicture picture;
    };

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> corners; // of the triangles, each the number of a vertex within its picture
    std::vector<Shown> all;
    std::vector<Camera*> cameras;
    std::vector<MeshRenderer*> renderers;

    DrawnScene(const Scenes& scenes, const Texture& white, Vector2 whiteSpot, Vector2 screen);
    DrawnScene(DrawnScene&&) = default;
    DrawnScene& operator=(DrawnScene&&) = default;
    ~DrawnScene();

    /// What this camera draws, of canvases from one order up to another, without what something opaque hides.
    std::vector<DrawnPicture> SeenBy(const Camera* camera, int fromOrder = std::numeric_limits<int>::min(),
                                     int beforeOrder = std::numeric_limits<int>::max()) const;

private:
    Rect screen;
};
