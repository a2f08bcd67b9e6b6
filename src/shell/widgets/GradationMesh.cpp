#include "shell/widgets/GradationMesh.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/Image.hpp"

void GradationMesh::ModifyMesh(Mesh& mesh) {
    switch (gradationType) {
    case GradationType::Rect:
        return SetupRectGradation(mesh);
    case GradationType::Sprite:
        return SetupSpriteGradation(mesh);
    case GradationType::Vertical:
        return SetupGradation(mesh, verticalGradient, Axis::Vertical);
    case GradationType::Horizontal:
        return SetupGradation(mesh, horizontalGradient, Axis::Horizontal);
    }
}

Vector2 GradationMesh::Normalize(Vector2 position) const {
    const Rect rect = GetTransform().LocalRect();
    const Vector2 way = position - rect.min;
    return {rect.size.x != 0 ? way.x / rect.size.x : 0, rect.size.y != 0 ? way.y / rect.size.y : 0};
}

void GradationMesh::SetupRectGradation(Mesh& mesh) const {
    for (Vertex& vertex : mesh.vertices) {
        const Vector2 place = Normalize(vertex.position);
        const Color bottom = bottomLeftColor + (bottomRightColor - bottomLeftColor) * place.x;
        const Color top = topLeftColor + (topRightColor - topLeftColor) * place.x;
        vertex.color = bottom + (top - bottom) * place.y;
    }
}

void GradationMesh::SetupSpriteGradation(Mesh& mesh) const {
    for (std::size_t quad = 0; quad + Mesh::QUAD <= mesh.vertices.size(); quad += Mesh::QUAD) {
        const Vector2 center = (mesh.vertices[quad].position + mesh.vertices[quad + 3].position) * 0.5f;
        for (std::size_t i = quad; i < quad + Mesh::QUAD; i++) {
            const Vector2 way = mesh.vertices[i].position - center;
            const Color left = way.y < 0 ? bottomLeftColor : topLeftColor;
            const Color right = way.y < 0 ? bottomRightColor : topRightColor;
            const bool isCorner = way.x != 0 && way.y != 0;
            mesh.vertices[i].color = !isCorner ? Color() : way.x < 0 ? left : right;
        }
    }
}

void GradationMesh::SetupGradation(Mesh& mesh, const Gradient& gradient, Axis axis) {
    if (GetGameObject().Get<Image>())
        CutAtKeys(mesh, gradient, axis);
    for (Vertex& vertex : mesh.vertices)
        vertex.color = gradient.Evaluate(Along(Normalize(vertex.position), axis));
}

/// Between its corners a quad has only mixed colours, so it must have corners at each key.
void GradationMesh::CutAtKeys(Mesh& mesh, const Gradient& gradient, Axis axis) {
    uncut.swap(mesh.vertices);
    mesh.vertices.clear();
    for (std::size_t i = 0; i + Mesh::QUAD <= uncut.size(); i += Mesh::QUAD) {
        const std::span<const Vertex> quad(uncut.data() + i, Mesh::QUAD);
        if (!Mesh::IsStraightQuad(quad)) {
            mesh.vertices.insert(mesh.vertices.end(), quad.begin(), quad.end());
            continue;
        }
        const Vertex &low = quad[0], &high = quad[2];
        const Vector2 size = high.position - low.position, uvSize = high.uv - low.uv;
        const float start = Along(Normalize(low.position), axis), end = Along(Normalize(high.position), axis);
        float done = 0;
        const auto addUpTo = [&](float part) {
            const bool isVertical = axis == Axis::Vertical;
            const Vector2 from = isVertical ? Vector2{0, done} : Vector2{done, 0};
            const Vector2 share = isVertical ? Vector2{1, part - done} : Vector2{part - done, 1};
            mesh.AddQuad({low.position + size * from, size * share}, {low.uv + uvSize * from, uvSize * share}, {});
            done = part;
        };
        for (const Gradient::ColorKey& key : gradient.colorKeys)
            if (key.time > start && key.time < end)
                addUpTo((key.time - start) / (end - start));
        addUpTo(1);
    }
}
