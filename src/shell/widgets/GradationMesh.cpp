#include "shell/widgets/GradationMesh.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/Image.hpp"

#include <cmath>
#include <span>

void GradationMesh::ModifyMesh(Mesh& mesh) {
    if (gradationType == GradationType::Rect)
        return SetupRectGradation(mesh);
    if (gradationType == GradationType::Sprite)
        return SetupSpriteGradation(mesh);
    const Axis axis = gradationType == GradationType::Vertical ? Axis::Vertical : Axis::Horizontal;
    if (GetGameObject().Get<Image>())
        CutAtKeys(mesh, axis);
    for (Vertex& vertex : mesh.vertices)
        vertex.color = GradientAlong(axis).Evaluate(Along(Normalized(vertex.position), axis));
}

const Gradient& GradationMesh::GradientAlong(Axis axis) const {
    return axis == Axis::Vertical ? verticalGradient : horizontalGradient;
}

/// 0 at the left and bottom edge, 1 at the right and top edge.
Vector2 GradationMesh::Normalized(Vector2 position) const {
    const Rect rect = GetTransform().LocalRect();
    const auto part = [](float distance, float length) { return length > 0 ? distance / length : 0; };
    return {part(position.x - rect.min.x, rect.size.x), part(position.y - rect.min.y, rect.size.y)};
}

void GradationMesh::SetupRectGradation(Mesh& mesh) const {
    for (Vertex& vertex : mesh.vertices) {
        const Vector2 place = Normalized(vertex.position);
        vertex.color =
            Mix(Mix(bottomLeftColor, bottomRightColor, place.x), Mix(topLeftColor, topRightColor, place.x), place.y);
    }
}

void GradationMesh::SetupSpriteGradation(Mesh& mesh) const {
    constexpr std::size_t SPRITE_VERTEX_NUM = Mesh::QUAD, OPPOSITE = 3;
    for (std::size_t quad = 0; quad + SPRITE_VERTEX_NUM <= mesh.vertices.size(); quad += SPRITE_VERTEX_NUM) {
        const Vector2 center = (mesh.vertices[quad].position + mesh.vertices[quad + OPPOSITE].position) * 0.5f;
        for (std::size_t i = quad; i < quad + SPRITE_VERTEX_NUM; i++) {
            const Vector2 from = mesh.vertices[i].position - center;
            if (from.x == 0 || from.y == 0)
                mesh.vertices[i].color = {};
            else if (from.x < 0)
                mesh.vertices[i].color = from.y < 0 ? bottomLeftColor : topLeftColor;
            else
                mesh.vertices[i].color = from.y < 0 ? bottomRightColor : topRightColor;
        }
    }
}

/// Between its corners a quad has only mixed colours, so it needs corners at each key.
void GradationMesh::CutAtKeys(Mesh& mesh, Axis axis) {
    uncut.swap(mesh.vertices);
    mesh.vertices.clear();
    for (std::size_t i = 0; i + Mesh::QUAD <= uncut.size(); i += Mesh::QUAD) {
        const std::span<const Vertex> quad(uncut.data() + i, Mesh::QUAD);
        if (!Mesh::IsStraightQuad(quad)) {
            mesh.vertices.insert(mesh.vertices.end(), quad.begin(), quad.end());
            continue;
        }
        Vertex low = quad[0];
        const Vertex high = quad[2];
        const float start = Along(Normalized(low.position), axis), end = Along(Normalized(high.position), axis);
        const auto addUpTo = [&](const Vertex& corner) {
            mesh.AddQuad({low.position, corner.position - low.position}, {low.uv, corner.uv - low.uv}, {});
            Along(low.position, axis) = Along(corner.position, axis);
            Along(low.uv, axis) = Along(corner.uv, axis);
        };
        for (const GradientKey& key : GradientAlong(axis).keys) {
            if (key.time <= start || key.time >= end)
                continue;
            const float part = (key.time - start) / (end - start);
            Vertex corner = high;
            Along(corner.position, axis) = std::lerp(Along(quad[0].position, axis), Along(high.position, axis), part);
            Along(corner.uv, axis) = std::lerp(Along(quad[0].uv, axis), Along(high.uv, axis), part);
            addUpTo(corner);
        }
        addUpTo(high);
    }
}
