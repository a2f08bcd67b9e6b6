#pragma once

#include "engine/core/Component.hpp"
#include "engine/ui/Mesh.hpp"

#include <cmath>

/// Shows the first letters of the text beside it. The lines are those of the whole text, so no word jumps.
class RunningText : public Component, public MeshEffect {
public:
    float part = 1;
    FIELDS(part)

    void ModifyMesh(Mesh& mesh) override {
        const auto letters = float(mesh.vertices.size() / Mesh::QUAD);
        mesh.vertices.resize(std::size_t(std::ceil(letters * part)) * Mesh::QUAD);
    }
};
