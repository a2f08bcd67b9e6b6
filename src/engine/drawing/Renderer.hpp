#pragma once

#include "engine/assets/AssetStore.hpp"
#include "engine/drawing/Batches.hpp"
#include "engine/drawing/GlyphAtlas.hpp"
#include "engine/drawing/Material.hpp"
#include "engine/drawing/SpaceMesh.hpp"
#include "engine/math/Vector.hpp"
#include "engine/ui/Mesh.hpp"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

class Camera;
struct DrawnScene;

/// Draws what the scenes show: what cameras see by their depth, then the canvases without a camera. Needs no window.
class Renderer {
public:
    Vector2 resolution{720, 1280}; // of the picture; the window shows it scaled
    int textureReduction = 0;      // so often the pictures of assets are halved, to save memory
    ShaderValues globalValues;     // for all shaders
    bool drawsEveryFrame = false;  // while somebody looks; otherwise a picture is drawn when it is asked for

    Renderer();
    ~Renderer();

    void Draw();
    /// Waits until the picture is there. Only measuring needs it.
    void Finish() const;
    /// What was drawn last.
    const RenderTarget& Picture() const { return *picture; }
    /// Draws what is to be seen now, into a PNG file.
    void WritePicture(const std::string& path);
    /// How many calls the last picture took.
    std::size_t DrawCalls() const { return drawCalls; }

    /// Once, with the next picture, as soon as all canvases below this order are drawn. While nobody looks that is now.
    using Take = std::function<void(const Texture& picture)>;
    void TakeBelow(int canvasOrder, Take take);

    /// Fills the target with the texture, drawn by the material's pass.
    void Copy(const Texture& from, const RenderTarget& to, const Material& material, std::size_t pass = 0);

    /// The file "shaders/<name>.glsl". A line in it, #include "<name>", stands for the text of another one. Throws when
    /// there is none of this name.
    std::shared_ptr<const Shader> GetShader(const std::string& name);
    /// What graphics without a material of their own are drawn with.
    const std::shared_ptr<const Material>& UsualMaterial();

    /// The files of "materials/".
    AssetStore<Material>& Materials() { return materials; }
    /// Made by whoever knows what the names mean.
    AssetStore<SpaceMesh>& Meshes() { return meshes; }
    std::function<std::shared_ptr<const SpaceMesh>(const std::string& name)> makeMesh;

    /// Frees the materials and meshes that nobody shows.
    void Sweep() {
        materials.Sweep();
        meshes.Sweep();
    }

    GlyphAtlas& Glyphs() { return glyphs; }
    float PixelsPerUnit() const;

private:
    struct Buffers;

    std::shared_ptr<const Material> LoadMaterial(const std::string& name);
    std::shared_ptr<const SpaceMesh> LoadMesh(const std::string& name) const;
    void MakeReady();
    void DrawSeen(const Camera& camera, const DrawnScene& scene);
    void DrawFront(const DrawnScene& scene);
    void DrawCanvases(const Camera* camera, const DrawnScene& scene, int fromOrder, int beforeOrder);
    void DrawBatches(const std::vector<Batch>& batches, const DrawnScene& scene);
    void Upload(const std::vector<Vertex>& vertices);

    GlyphAtlas glyphs;
    AssetStore<Material> materials{[this](const std::string& name) { return LoadMaterial(name); }};
    AssetStore<SpaceMesh> meshes{[this](const std::string& name) { return LoadMesh(name); }};
    std::map<std::string, std::shared_ptr<const Shader>> shaders;
    std::shared_ptr<const Material> usual;
    std::unique_ptr<RenderTarget> picture;
    std::unique_ptr<Buffers> buffers;
    std::size_t drawCalls = 0;
    std::multimap<int, Take> takes; // by canvas order
};
