#pragma once

#include "engine/assets/Asset.hpp"
#include "engine/core/ToolkitComponent.hpp"
#include "engine/drawing/Material.hpp"
#include "engine/drawing/SpaceMesh.hpp"

#include <memory>
#include <vector>

class Transform;

/// Shows a mesh in space where its object is, bent by the nodes below it. Cameras that see the object's layer draw it.
class MeshRenderer : public ToolkitComponent {
public:
    using MaterialReference = std::shared_ptr<const Material>;

    std::string mesh;                   // by its name, for whoever makes them (Renderer::Meshes)
    std::vector<std::string> materials; // one for each section of the mesh: files in "materials/"
    int sortingOrder = 0;               // among what is blended, canvases too
    FIELDS(mesh, materials, sortingOrder)

    Vector3 sway;     // moves the ends of hair and cloth, in the world's directions
    float ripple = 0; // in waves that run downwards as this grows

    /// In place of what the names say.
    void SetMesh(std::shared_ptr<const SpaceMesh> value);
    void SetMaterials(std::vector<MaterialReference> value);

    /// Absent when there is none of this name.
    std::shared_ptr<const SpaceMesh> Mesh() const;
    const std::vector<MaterialReference>& Materials() const;
    /// Copies that belong to this renderer alone, made when they are first asked for.
    const std::vector<std::shared_ptr<Material>>& OwnMaterials();

    /// Three rows of four numbers for each bone, from the mesh at rest to the world; of the object, for a mesh without.
    std::vector<float> Pose() const;

private:
    void FindNodes() const;

    mutable std::string loadedMesh;
    mutable Asset<SpaceMesh> asset;
    mutable std::shared_ptr<const SpaceMesh> shown;
    mutable std::vector<std::string> loadedMaterials;
    mutable std::vector<MaterialReference> used;
    std::vector<std::shared_ptr<Material>> own;

    /// What the bones hang on, each after its parent.
    struct Node {
        Ref<Transform> transform;
        std::ptrdiff_t parent = -1;
        std::ptrdiff_t bone = -1;
    };
    mutable std::vector<Node> nodes;
    mutable const SpaceMesh* nodesOf = nullptr;
};
