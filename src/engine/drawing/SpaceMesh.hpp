#pragma once

#include "engine/math/Vector.hpp"

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class Texture;

struct SpaceVertex {
    Vector3 position, normal;
    std::array<std::uint8_t, 4> color{}; // what its alpha says is up to the shader
    std::array<std::uint8_t, 4> skin{};  // two bones, the share of the second one, the width of the outline
    std::array<std::uint16_t, 2> uv{};   // in parts of the whole picture
    float sway = 0;                      // how far it follows what its renderer sways by
};

/// A node that corners follow, with the place that it has at rest. At rest no node is turned.
struct Bone {
    std::string path; // from the renderer's object
    Vector3 rest;
};

/// A form in space, shared by all who show it. It goes into graphics memory when it is first drawn, so any thread can
/// make it; the main thread lets go of it. Axes run to the right, upwards and forwards, and the outer side of a
/// triangle is the one from which it turns clockwise.
class SpaceMesh {
public:
    /// Three indices a triangle. Each section has a material of its own, and ends where it says.
    struct Parts {
        std::vector<SpaceVertex> vertices;
        std::vector<std::uint16_t> indices;
        std::vector<std::size_t> sectionEnds;
        std::vector<Bone> bones; // none for a mesh that only follows its object
        std::shared_ptr<const Texture> picture;
    };

    explicit SpaceMesh(Parts parts);
    SpaceMesh(const SpaceMesh&) = delete;
    SpaceMesh& operator=(const SpaceMesh&) = delete;
    ~SpaceMesh();

    const std::vector<Bone>& Bones() const { return parts.bones; }
    const Texture* Picture() const { return parts.picture.get(); }
    std::size_t SectionCount() const { return parts.sectionEnds.size(); }
    std::size_t VertexCount() const { return vertexCount; }

    /// With the shader that is in use.
    void Draw(std::size_t section) const;

private:
    void Upload() const;

    mutable Parts parts; // without vertices and indices once it was drawn
    std::size_t vertexCount;
    mutable unsigned layout = 0, vertexBuffer = 0, indexBuffer = 0;
};
