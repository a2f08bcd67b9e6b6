#pragma once

#include "engine/drawing/Batches.hpp"
#include "engine/drawing/DrawnTree.hpp"
#include "engine/ui/Mesh.hpp"

#include <limits>
#include <vector>

class Camera;
class Scenes;

/// All that the canvases show at this moment, from back to front, in places of the screen. Whoever draws often keeps
/// it, with its memory and what it knows of the trees.
struct DrawnScene {
    struct Shown {
        int canvasOrder = 0;
        const Camera* camera = nullptr;
        DrawnPicture picture;
    };

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> corners; // of the triangles, each the number of a vertex within its picture
    std::vector<Shown> all;
    std::vector<Camera*> cameras; // in the order of the trees
    std::vector<MeshRenderer*> renderers;

    /// In place of what it held.
    void Collect(const Scenes& scenes, const Texture& white, Vector2 whiteSpot, Vector2 screenSize);

    /// What this camera draws, of canvases from one order up to another, without what something opaque hides.
    std::vector<DrawnPicture> SeenBy(const Camera* camera, int fromOrder = std::numeric_limits<int>::min(),
                                     int beforeOrder = std::numeric_limits<int>::max()) const;

private:
    Rect screen;
    std::vector<DrawnTree> trees; // of the loaded scenes
    Mesh mesh;                    // of one graphic after the other
};
