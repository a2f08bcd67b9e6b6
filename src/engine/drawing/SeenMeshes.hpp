#pragma once

#include "engine/drawing/Material.hpp"

#include <array>
#include <set>
#include <vector>

class Camera;
class MeshRenderer;
class SpaceMesh;

/// The meshes that one camera sees, ready to be drawn into a target with depth.
class SeenMeshes {
public:
    SeenMeshes(const Camera& camera, const std::vector<MeshRenderer*>& all);

    bool IsEmpty() const { return meshes.empty(); }
    /// Of what is blended, from the lowest.
    const std::set<int>& SortingOrders() const { return sortingOrders; }

    // How many calls it took. The values are those for all shaders.
    std::size_t DrawOpaque(const ShaderValues& values, const Texture& white) const;
    std::size_t DrawBlended(int sortingOrder, const ShaderValues& values, const Texture& white) const;

private:
    struct Section {
        const Material* material;
        std::size_t index;
    };
    struct Seen {
        std::shared_ptr<const SpaceMesh> mesh;
        std::vector<Section> opaque, blended;
        int sortingOrder;
        float distance;
        std::vector<float> pose;
        ShaderValue sway;
    };

    std::size_t Draw(const Seen& seen, const Section& section, const ShaderValues& values, const Texture& white) const;

    std::array<float, 16> projection;
    std::vector<Seen> meshes; // the nearest first
    std::set<int> sortingOrders;
};
