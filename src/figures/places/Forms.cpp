/*
 * Turns corner points into the faces, panels, beams and blades that the larger models are made of.
 * The caller names the visible side, and the faces order their corners to suit it, so callers need
 * not care about winding. All of them append to the mesh, and indices are taken from its current
 * end.
 */
#include "figures/places/Forms.hpp"

#include <cmath>

void AddFace(MeshBuilder& mesh, std::array<Vector3, 3> corners, Color color, Vector3 facing, Vector3 normal) {
    // For (0,0,0), (1,0,0), (0,1,0) the cross product points to +z; with a facing of -z the dot
    // product is -1, and swapping two corners turns the triangle over.
    if (Dot(Cross(corners[1] - corners[0], corners[2] - corners[0]), facing) < 0)
        std::swap(corners[1], corners[2]);
    const std::size_t first = mesh.Vertices().size();
    for (const Vector3 at : corners)
        mesh.AddCorner(at, color, {}, normal);
    mesh.Triangle(first, first + 1, first + 2);
}

void AddFace(MeshBuilder& mesh, std::array<Vector3, 4> corners, Color color, Vector3 facing) {
    // Swapping the corners 1 and 3 reverses the round; swapping 1 and 2 would cross the edges.
    // Since facing also becomes the normal, it should stand square to the face.
    if (Dot(Cross(corners[1] - corners[0], corners[2] - corners[0]), facing) < 0)
        std::swap(corners[1], corners[3]);
    const std::size_t first = mesh.Vertices().size();
    for (const Vector3 at : corners)
        mesh.AddCorner(at, color, {}, facing.Normalized());
    mesh.Quad(first, first + 1, first + 2, first + 3);
}

void AddPanel(MeshBuilder& mesh, Vector3 at, Vector3 half, Color color, bool isPlain) {
    if (!isPlain)
        return mesh.Box(at, half, color);
    const float z = at.z - half.z;
    AddFace(mesh,
            {Vector3{at.x - half.x, at.y - half.y, z},
             {at.x + half.x, at.y - half.y, z},
             {at.x + half.x, at.y + half.y, z},
             {at.x - half.x, at.y + half.y, z}},
            color, {0, 0, -1});
}

void AddBeam(MeshBuilder& mesh, Vector3 from, Vector3 to, float thick, Color color, int sides) {
    mesh.Loft({{from, thick, thick, color, {}, to - from}, {to, thick, thick, color, {}, to - from}}, sides);
}

void AddBlade(MeshBuilder& mesh, Vector3 foot, Vector3 tip, float width, Color low, Color high) {
    // The added 0.3 and 0.4 give an upright blade a direction too: way (0, 1, 0) yields (0.6, 0,
    // 0.8).
    const Vector3 way = tip - foot, aside = Vector3{way.z + 0.3f, 0, -way.x + 0.4f}.Normalized() * width;
    const std::size_t first = mesh.AddCorner(tip, high, {}, UP);
    // Must directly follow the tip's AddCorner, as it changes the last vertex; the feet stay
    // still.
    SetSway(mesh.Vertices().back(), 0.2f * std::abs(way.y));
    mesh.AddCorner(foot - aside, low, {}, UP);
    mesh.AddCorner(foot + aside, low, {}, UP);
    mesh.Triangle(first, first + 1, first + 2);
    mesh.Triangle(first, first + 2, first + 1);
}

Ring Round(float height, float radius, Color color) {
    return {UP * height, radius, radius, color};
}
