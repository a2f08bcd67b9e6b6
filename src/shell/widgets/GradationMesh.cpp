#include "shell/widgets/GradationMesh.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/Image.hpp"

#include <algorithm>
#include <cmath>

void GradationMesh::ModifyMesh(Mesh& mesh) {
    if (gradationType == GradationType::Rect)
        return SetupRectGradation(mesh);
    if (gradationType == GradationType::Sprite)
        return SetupSpriteGradation(mesh);
    const Axis axis = gradationType == GradationType::Vertical ? Axis::Vertical : Axis::Horizontal;
    if (const Image* const image = GetGameObject().Get<Image>())
        SetupImageGradation(mesh, *image, axis);
    else
        SetupTextGradation(mesh, axis);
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
    constexpr std::size_t SPRITE_VERTEX_NUM = 6, OPPOSITE = 3;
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

void GradationMesh::SetupTextGradation(Mesh& mesh, Axis axis) const {
    for (Vertex& vertex : mesh.vertices)
        vertex.color = GradientAlong(axis).Evaluate(Along(Normalized(vertex.position), axis));
}

void GradationMesh::SetupImageGradation(Mesh& mesh, const Image& image, Axis axis) {
    constexpr std::size_t MOST_WITHOUT_BORDERS = 3;
    verticalDatas.clear();
    horizontalDatas.clear();
    for (const Vertex& vertex : mesh.vertices) {
        AddCut(vertex, Axis::Vertical);
        AddCut(vertex, Axis::Horizontal);
    }
    SortCuts(image, Axis::Vertical);
    SortCuts(image, Axis::Horizontal);
    const bool hasBorderRows = verticalDatas.size() > MOST_WITHOUT_BORDERS;
    const bool hasBorderColumns = horizontalDatas.size() > MOST_WITHOUT_BORDERS;
    const bool isFilled = image.type == ImageType::Simple || image.fillCenter || (!hasBorderRows && !hasBorderColumns);
    AddCutsAtKeys(axis);
    SortCuts(image, axis);

    mesh.vertices.clear();
    const auto isInner = [](std::size_t cell, const std::vector<Data>& cuts) {
        return cell > 0 && cell + 2 < cuts.size();
    };
    for (std::size_t row = 0; row + 1 < verticalDatas.size(); row++)
        for (std::size_t column = 0; column + 1 < horizontalDatas.size(); column++) {
            const bool isCenter = (!hasBorderRows || isInner(row, verticalDatas)) &&
                                  (!hasBorderColumns || isInner(column, horizontalDatas));
            if (!isFilled && isCenter)
                continue;
            const Data &low = verticalDatas[row], &high = verticalDatas[row + 1];
            const Data &left = horizontalDatas[column], &right = horizontalDatas[column + 1];
            const auto corner = [axis](const Data& x, const Data& y) {
                return Vertex{{x.pos, y.pos}, {x.uv, y.uv}, axis == Axis::Vertical ? y.color : x.color};
            };
            mesh.vertices.insert(mesh.vertices.end(), {corner(left, low), corner(left, high), corner(right, high),
                                                       corner(right, high), corner(right, low), corner(left, low)});
        }
}

void GradationMesh::AddCut(const Vertex& vertex, Axis axis) {
    constexpr float PLACES = 100'000; // five decimal places
    const auto rounded = [](float value) { return std::round(value * PLACES) / PLACES; };
    const float pos = rounded(Along(vertex.position, axis)), uv = rounded(Along(vertex.uv, axis));
    std::vector<Data>& cuts = CutsAlong(axis);
    if (std::ranges::none_of(cuts, [&](const Data& cut) { return cut.pos == pos && cut.uv == uv; }))
        cuts.push_back({pos, uv, GradientAlong(axis).Evaluate(Along(Normalized({pos, pos}), axis))});
}

void GradationMesh::AddCutsAtKeys(Axis axis) {
    std::vector<Data>& cuts = CutsAlong(axis);
    const Rect rect = GetTransform().LocalRect();
    addDatas.clear();
    for (const GradientKey& key : GradientAlong(axis).keys) {
        const float pos = Along(rect.min, axis) + key.time * Along(rect.size, axis);
        if (std::ranges::any_of(cuts, [pos](const Data& cut) { return cut.pos == pos; }))
            continue;
        const auto after = std::ranges::adjacent_find(
            cuts, [pos](const Data& a, const Data& b) { return a.pos < pos && pos < b.pos; });
        if (after == cuts.end())
            continue;
        const Data &a = *after, &b = *(after + 1);
        addDatas.push_back({pos, a.uv + (b.uv - a.uv) * (pos - a.pos) / (b.pos - a.pos), key.color});
    }
    cuts.insert(cuts.end(), addDatas.begin(), addDatas.end());
}

/// Where two tiles meet, the end of the one comes before the start of the other.
void GradationMesh::SortCuts(const Image& image, Axis axis) {
    const bool isTiled = image.type == ImageType::Tiled;
    std::ranges::sort(CutsAlong(axis), [isTiled](const Data& a, const Data& b) {
        if (a.pos != b.pos || !isTiled)
            return a.pos < b.pos;
        const auto isInside = [](float uv) { return uv > 0 && uv < 1; };
        return isInside(a.uv) || isInside(b.uv) ? a.uv < b.uv : a.uv > b.uv;
    });
}
