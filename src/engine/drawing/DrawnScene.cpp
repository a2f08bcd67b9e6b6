#include "engine/drawing/DrawnScene.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/core/Log.hpp"
#include "engine/drawing/ClipMesh.hpp"
#include "engine/drawing/Texture.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/Graphic.hpp"
#include "engine/ui/Surroundings.hpp"

#include <algorithm>
#include <span>

namespace {

Rect BoundsOf(std::span<const Vertex> vertices) {
    Vector2 low = vertices.front().position, high = low;
    for (const Vertex& vertex : vertices) {
        low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
        high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    }
    return {low, high - low};
}

Rect BoundsOf(const Rect& rect, const Matrix& toScreen) {
    const Vector2 middle = toScreen.Point(rect.Center()).Flat();
    const Vector3 x = toScreen.axes[0] * rect.size.x, y = toScreen.axes[1] * rect.size.y;
    const Vector2 size{std::abs(x.x) + std::abs(y.x), std::abs(x.y) + std::abs(y.y)};
    return {middle - size * 0.5f, size};
}

bool Overlap(const Rect& a, const Rect& b) {
    return a.min.x < b.Max().x && b.min.x < a.Max().x && a.min.y < b.Max().y && b.min.y < a.Max().y;
}

bool Covers(const Rect& outer, const Rect& inner) {
    constexpr float ROUNDING = 0.01f;
    return outer.min.x <= inner.min.x + ROUNDING && outer.min.y <= inner.min.y + ROUNDING &&
           outer.Max().x >= inner.Max().x - ROUNDING && outer.Max().y >= inner.Max().y - ROUNDING;
}

class Collector {
public:
    Collector(DrawnScene& drawn, Mesh& mesh, const Texture& white, Vector2 whiteSpot, const Rect& screen)
        : drawn(drawn), mesh(mesh), white(white), whiteSpot(whiteSpot), screen(screen) {}

    void Collect(std::span<const DrawnTree::Node> nodes, const Surroundings& outer, const Matrix& parentToScreen) {
        for (; !nodes.empty(); nodes = nodes.subspan(nodes.front().size)) {
            const auto& [object, graphic, mayChangeSurroundings, size] = nodes.front();
            const Surroundings here = mayChangeSurroundings ? outer.Within(*object) : outer;
            if (!here.isShown)
                continue;
            const Matrix toScreen = parentToScreen * object->GetTransform().LocalToParent();
            if (graphic && graphic->Enabled() && here.alpha > 0)
                Guard(object->Name(), [&] {
                    if (MayBeSeen(*graphic, here, toScreen))
                        Add(*graphic, here, toScreen);
                });
            Collect(nodes.subspan(1, size - 1), here, toScreen);
        }
    }

private:
    /// Most of a long list lies outside of its mask: it gets no meshes.
    bool MayBeSeen(const Graphic& graphic, const Surroundings& here, const Matrix& toScreen) const {
        const std::optional<Rect> reach = graphic.Reach();
        if (!reach)
            return true;
        const Rect bounds = BoundsOf(*reach, toScreen);
        return Overlap(bounds, screen) && (!here.clip || Overlap(bounds, *here.clip));
    }

    void Add(const Graphic& graphic, const Surroundings& here, const Matrix& toScreen) {
        graphic.MakeMesh(mesh);
        const bool isPlain = !mesh.texture && !mesh.showsGlyphs && !graphic.material;
        for (Vertex& vertex : mesh.vertices) {
            vertex.position = toScreen.Point(vertex.position).Flat();
            if (!mesh.opacity)
                vertex.color.a *= here.alpha;
            if (isPlain)
                vertex.uv = whiteSpot;
        }
        const std::optional<Rect> bounds = CutToView(here);
        if (!bounds)
            return;
        const Texture* const texture = mesh.texture                            ? mesh.texture.get()
                                       : graphic.material && !mesh.showsGlyphs ? &white
                                                                               : nullptr;
        DrawnPicture picture{{texture, graphic.material.get(), !IsOpaqueLayer(graphic, *bounds)}, *bounds};
        picture.state.opacity = mesh.opacity ? *mesh.opacity * here.alpha : 1;
        picture.firstVertex = drawn.vertices.size();
        picture.vertexCount = mesh.vertices.size();
        drawn.vertices.insert(drawn.vertices.end(), mesh.vertices.begin(), mesh.vertices.end());
        picture.firstCorner = drawn.corners.size();
        if (mesh.triangles.empty())
            for (std::uint32_t vertex = 0; vertex < mesh.vertices.size(); vertex++)
                drawn.corners.push_back(vertex);
        else
            drawn.corners.insert(drawn.corners.end(), mesh.triangles.begin(), mesh.triangles.end());
        picture.cornerCount = drawn.corners.size() - picture.firstCorner;
        drawn.all.push_back({here.canvasOrder, here.camera, picture});
    }

    /// The bounds of what is left, if anything is.
    std::optional<Rect> CutToView(const Surroundings& here) {
        if (mesh.vertices.empty())
            return {};
        Rect bounds = BoundsOf(mesh.vertices);
        if (here.clip && (!Covers(*here.clip, bounds) || !here.sides.empty())) {
            ClipMesh(mesh, *here.clip, here.sides);
            if (mesh.vertices.empty())
                return {};
            bounds = BoundsOf(mesh.vertices);
        }
        return Overlap(bounds, screen) ? std::optional(bounds) : std::nullopt;
    }

    /// Blending a large picture takes time; for a small one another call would take more.
    bool IsOpaqueLayer(const Graphic& graphic, const Rect& bounds) const {
        constexpr float LARGE = 0.25f; // of the screen
        return !graphic.material && !mesh.showsGlyphs && (!mesh.texture || mesh.texture->IsOpaque()) &&
               bounds.size.x * bounds.size.y >= LARGE * screen.size.x * screen.size.y && mesh.triangles.empty() &&
               Mesh::IsStraightQuad(mesh.vertices) &&
               std::ranges::all_of(mesh.vertices, [](const Vertex& vertex) { return vertex.color.a >= 1; });
    }

    DrawnScene& drawn;
    Mesh& mesh;
    const Texture& white;
    const Vector2 whiteSpot;
    const Rect screen;
};

}

void DrawnScene::Collect(const Scenes& scenes, const Texture& white, Vector2 whiteSpot, Vector2 screenSize) {
    screen = {{}, screenSize};
    vertices.clear();
    corners.clear();
    all.clear();
    cameras.clear();
    renderers.clear();
    Collector collector(*this, mesh, white, whiteSpot, screen);
    trees.resize(scenes.Loaded().size());
    for (std::size_t i = 0; i < trees.size(); i++) {
        DrawnTree& tree = trees[i];
        tree.Follow(*scenes.Loaded()[i]);
        collector.Collect(tree.nodes, {}, {});
        cameras.insert(cameras.end(), tree.cameras.begin(), tree.cameras.end());
        renderers.insert(renderers.end(), tree.renderers.begin(), tree.renderers.end());
    }
    mesh.texture.reset(); // else the last one would stay in memory
    std::ranges::stable_sort(all, {}, &Shown::canvasOrder);
}

std::vector<DrawnPicture> DrawnScene::SeenBy(const Camera* camera, int fromOrder, int beforeOrder) const {
    std::vector<DrawnPicture> seen;
    seen.reserve(all.size());
    for (const Shown& shown : all) {
        if (shown.camera != camera || shown.canvasOrder < fromOrder || shown.canvasOrder >= beforeOrder)
            continue;
        if (!shown.picture.state.isBlended && Covers(shown.picture.bounds, screen))
            seen.clear();
        seen.push_back(shown.picture);
    }
    return seen;
}
