#include "engine/drawing/Renderer.hpp"

#include "engine/Application.hpp"
#include "engine/core/Log.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/drawing/DrawnScene.hpp"
#include "engine/drawing/GraphicsDevice.hpp"
#include "engine/drawing/ImageFilter.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/drawing/SeenMeshes.hpp"
#include "engine/drawing/SmoothEdges.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/FileRecords.hpp"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <cstddef>
#include <limits>
#include <optional>
#include <span>
#include <stdexcept>
#include <string_view>
#include <utility>

struct Renderer::Buffers {
    unsigned layout = 0, vertices = 0, corners = 0;
    std::shared_ptr<const Texture> white;
    std::array<std::shared_ptr<RenderTarget>, 2> between; // what one image filter leaves to the next
    std::shared_ptr<RenderTarget> faded;                  // what is drawn by itself first, as it fades
    bool isFading = false;                                // something was, in this picture
    DrawnScene scene;
    std::vector<Vertex> drawnVertices; // of the batches that are drawn together
    std::vector<std::uint32_t> drawnCorners;

    Buffers() {
        white = std::make_shared<Texture>(1, 1, std::vector<std::uint8_t>(4, 255));
        glGenVertexArrays(1, &layout);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &corners);
        glBindVertexArray(layout);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, corners); // the layout keeps it
        const auto add = [](unsigned place, int floats, std::size_t offset) {
            glEnableVertexAttribArray(place);
            glVertexAttribPointer(place, floats, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                                  reinterpret_cast<const void*>(offset));
        };
        add(0, 2, offsetof(Vertex, position));
        add(1, 2, offsetof(Vertex, uv));
        add(2, 4, offsetof(Vertex, color));
    }
    Buffers(const Buffers&) = delete;
    Buffers& operator=(const Buffers&) = delete;
    ~Buffers() {
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &corners);
        glDeleteVertexArrays(1, &layout);
    }
};

namespace {

constexpr int LOWEST_ORDER = std::numeric_limits<int>::min(), HIGHEST_ORDER = std::numeric_limits<int>::max();

const Content& TheContent() {
    return Application::Current().GetScenes().GetContent();
}

std::string ReadShader(const std::string& name) {
    constexpr std::string_view INCLUDE = "#include \"";
    const auto read = [](const std::string& file) { return TheContent().Read("shaders/" + file + ".glsl"); };
    std::string text = read(name);
    for (std::size_t at = text.find(INCLUDE); at != text.npos; at = text.find(INCLUDE, at)) {
        const std::size_t start = at + INCLUDE.size(), end = text.find('"', start);
        const std::string included = read(text.substr(start, end - start));
        text.replace(at, end + 1 - at, included);
        at += included.size(); // not looked into: it could name itself
    }
    return text;
}

std::vector<ImageFilter*> FiltersOf(const Camera& camera) {
    std::vector<ImageFilter*> filters;
    for (const auto& component : camera.GetGameObject().Components())
        if (auto* const filter = component->As<ImageFilter>(); filter && filter->IsActiveAndEnabled())
            filters.push_back(filter);
    return filters;
}

/// Meshes leave in the alpha what glows, for the filters. Behind the screen lies nothing.
void MakeOpaque(const RenderTarget& picture) {
    picture.Bind();
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

/// While it lives, all is drawn into a clear picture as large as the target.
class Aside {
public:
    explicit Aside(std::shared_ptr<RenderTarget>& picture) {
        glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &target);
        glGetIntegerv(GL_VIEWPORT, place.data());
        ImageFilter::Sized(picture, place[2], place[3]).Bind();
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    Aside(const Aside&) = delete;
    Aside& operator=(const Aside&) = delete;
    ~Aside() {
        glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(target));
        glViewport(place[0], place[1], place[2], place[3]);
    }

private:
    GLint target = 0;
    std::array<GLint, 4> place{};
};

/// Where the batch is seen, once it is drawn aside.
void AddWhole(const Batch& batch, std::vector<Vertex>& vertices) {
    const Vector2 screen = Application::Current().GetDevice().screen.size, part{1 / screen.x, 1 / screen.y};
    Mesh whole;
    whole.AddQuad(batch.bounds, {batch.bounds.min * part, batch.bounds.size * part}, {1, 1, 1, batch.state.opacity});
    vertices.insert(vertices.end(), whole.vertices.begin(), whole.vertices.end());
}

struct WrittenMaterial {
    std::string shader;
    std::vector<std::string> keywords;
    std::map<std::string, std::vector<float>> values; // up to four numbers
    std::map<std::string, std::string> textures;
    FIELDS(shader, keywords, values, textures)
};

}

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

float Renderer::PixelsPerUnit() const {
    return resolution.y / Application::Current().GetDevice().screen.size.y;
}

std::shared_ptr<const Shader> Renderer::GetShader(const std::string& name) {
    std::shared_ptr<const Shader>& shader = shaders[name];
    if (!shader)
        shader = std::make_shared<Shader>(ReadShader(name), name);
    return shader;
}

const std::shared_ptr<const Material>& Renderer::UsualMaterial() {
    if (!usual)
        usual = std::make_shared<Material>(Material{.shader = GetShader("UI")});
    return usual;
}

std::shared_ptr<const Material> Renderer::LoadMaterial(const std::string& name) {
    const std::string path = "materials/" + name + ".json";
    const LogPlace place(path);
    const auto written = FromFile<WrittenMaterial>(TheContent(), path);
    Material material{.name = name}; // without a shader nothing is drawn with it
    Guard("shader " + written.shader, [&] { material.shader = GetShader(written.shader); });
    material.keywords.insert(written.keywords.begin(), written.keywords.end());
    for (const auto& [property, numbers] : written.values)
        std::copy_n(numbers.begin(), std::min(numbers.size(), ShaderValue().size()), material.values[property].begin());
    for (const auto& [property, file] : written.textures)
        material.textures[property].texture = Asset<Texture>::Load(file).Get();
    return std::make_shared<const Material>(std::move(material));
}

std::shared_ptr<const SpaceMesh> Renderer::LoadMesh(const std::string& name) const {
    if (std::shared_ptr<const SpaceMesh> made = makeMesh ? makeMesh(name) : nullptr)
        return made;
    throw std::runtime_error("nobody makes it");
}

void Renderer::MakeReady() {
    if (!buffers) {
        GraphicsDevice::Get();
        buffers = std::make_unique<Buffers>();
    }
    const int width = static_cast<int>(resolution.x), height = static_cast<int>(resolution.y);
    if (!picture || picture->Width() != width || picture->Height() != height)
        picture = std::make_unique<RenderTarget>(width, height);
}

void Renderer::Draw() {
    MakeReady();
    Application& application = Application::Current();
    const Vector2 screen = application.GetDevice().screen.size;
    globalValues["_ScreenSize"] = {screen.x, screen.y, 0, 0};
    drawCalls = 0;
    if (!std::exchange(buffers->isFading, false))
        buffers->faded.reset();

    DrawnScene& scene = buffers->scene;
    const auto collect = [&] { scene.Collect(application.GetScenes(), *buffers->white, glyphs.WhiteSpot(), screen); };
    const unsigned generation = glyphs.Generation();
    collect();
    if (glyphs.Generation() != generation) // the atlas was full: it now has only what this picture needs
        collect();

    picture->Bind();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    std::vector<Camera*> cameras = scene.cameras;
    std::erase_if(cameras, [](const Camera* camera) { return !camera->IsActiveAndEnabled(); });
    std::ranges::stable_sort(cameras, {}, &Camera::depth);
    for (const Camera* camera : cameras)
        DrawSeen(*camera, scene);
    DrawFront(scene);
}

/// What no camera draws.
void Renderer::DrawFront(const DrawnScene& scene) {
    int order = LOWEST_ORDER;
    for (const auto& [below, take] : std::exchange(takes, {})) {
        picture->Bind();
        DrawCanvases(nullptr, scene, std::exchange(order, below), below);
        Guard("taking the picture", [&] { take(*picture->Picture()); });
    }
    picture->Bind();
    DrawCanvases(nullptr, scene, order, HIGHEST_ORDER);
}

void Renderer::TakeBelow(int canvasOrder, Take take) {
    takes.emplace(canvasOrder, std::move(take));
    if (!drawsEveryFrame)
        Draw();
}

void Renderer::WritePicture(const std::string& path) {
    Draw();
    picture->WritePng(path);
}

void Renderer::Finish() const {
    glFinish();
}

void Renderer::DrawSeen(const Camera& camera, const DrawnScene& scene) {
    const SeenMeshes meshes(camera, scene.renderers);
    const RenderTarget& seen = camera.target ? *camera.target : *picture;
    const std::vector<ImageFilter*> filters = FiltersOf(camera);
    auto readers = std::ranges::count_if(filters, [](const ImageFilter* filter) { return !filter->IsOverlay(); });
    const RenderTarget& target =
        readers > 0 ? ImageFilter::Sized(buffers->between[0], seen.Width(), seen.Height()) : seen;
    auto* const smooth = camera.GetGameObject().Get<SmoothEdges>();
    const bool isSmooth = smooth && smooth->IsActiveAndEnabled() && !meshes.IsEmpty() && smooth->Bind(target);
    if (meshes.IsEmpty())
        target.Bind();
    else if (!isSmooth)
        target.BindWithDepth();
    const Vector2 size{static_cast<float>(target.Width()), static_cast<float>(target.Height())};
    const Vector2 corner = camera.viewport.min * size, extent = camera.viewport.size * size;
    const std::array<int, 4> place{static_cast<int>(corner.x), static_cast<int>(corner.y), static_cast<int>(extent.x),
                                   static_cast<int>(extent.y)};
    glViewport(place[0], place[1], place[2], place[3]);
    if (camera.clearMode != ClearMode::Nothing) {
        glEnable(GL_SCISSOR_TEST);
        glScissor(place[0], place[1], place[2], place[3]);
        glClearColor(camera.background.r, camera.background.g, camera.background.b, camera.background.a);
        glClear((camera.clearMode == ClearMode::Color ? GL_COLOR_BUFFER_BIT : 0) | GL_DEPTH_BUFFER_BIT);
        glDisable(GL_SCISSOR_TEST);
    }

    const Vector3 eye = camera.GetTransform().Position();
    globalValues["_Eye"] = {eye.x, eye.y, eye.z, 1};
    globalValues["_Daylight"] = {camera.daylight.r, camera.daylight.g, camera.daylight.b};
    if (!meshes.IsEmpty())
        drawCalls += meshes.DrawOpaque(globalValues, *buffers->white);
    int order = LOWEST_ORDER;
    for (const int next : meshes.SortingOrders()) {
        DrawCanvases(&camera, scene, std::exchange(order, next), next);
        drawCalls += meshes.DrawBlended(next, globalValues, *buffers->white);
    }
    DrawCanvases(&camera, scene, order, HIGHEST_ORDER);
    if (isSmooth)
        smooth->CopyTo(target, place);

    // Each reads what the one before has drawn.
    const RenderTarget* drawn = &target;
    for (ImageFilter* const filter : filters)
        if (filter->IsOverlay()) {
            filter->Draw(*this, nullptr, *drawn);
        } else {
            std::shared_ptr<RenderTarget>& other = buffers->between[drawn == buffers->between[0].get()];
            const RenderTarget& next = --readers > 0 ? ImageFilter::Sized(other, seen.Width(), seen.Height()) : seen;
            filter->Draw(*this, drawn->Picture().get(), next);
            drawn = &next;
        }
    if (&seen == picture.get() && !meshes.IsEmpty())
        MakeOpaque(*picture);
}

void Renderer::DrawCanvases(const Camera* camera, const DrawnScene& scene, int fromOrder, int beforeOrder) {
    const std::vector<DrawnPicture> seen = scene.SeenBy(camera, fromOrder, beforeOrder);
    DrawBatches(MakeBatches(seen), scene);
}

void Renderer::DrawBatches(const std::vector<Batch>& batches, const DrawnScene& scene) {
    std::vector<Vertex>& vertices = buffers->drawnVertices;
    std::vector<std::uint32_t>& corners = buffers->drawnCorners;
    vertices.clear();
    corners.clear();
    for (const Batch& batch : batches)
        for (const DrawnPicture* shown : batch.pictures) {
            const auto before = static_cast<std::uint32_t>(vertices.size());
            for (const std::uint32_t corner : std::span(scene.corners).subspan(shown->firstCorner, shown->cornerCount))
                corners.push_back(before + corner);
            const auto own = std::span(scene.vertices).subspan(shown->firstVertex, shown->vertexCount);
            vertices.insert(vertices.end(), own.begin(), own.end());
        }
    std::size_t firstFaded = vertices.size();
    for (const Batch& batch : batches)
        if (batch.state.opacity < 1)
            AddWhole(batch, vertices);
    Upload(vertices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(std::uint32_t)),
                 corners.data(), GL_STREAM_DRAW);
    std::size_t first = 0;
    for (const Batch& batch : batches) {
        std::size_t count = 0;
        for (const DrawnPicture* shown : batch.pictures)
            count += shown->cornerCount;
        const std::size_t start = std::exchange(first, first + count);
        const Material& material = batch.state.material ? *batch.state.material : *UsualMaterial();
        const Texture& texture = batch.state.texture ? *batch.state.texture : glyphs.Picture();
        std::optional<Aside> aside;
        if (batch.state.opacity < 1)
            aside.emplace(buffers->faded);
        if (material.Use(0, texture, globalValues)) {
            if (!batch.state.isBlended)
                glDisable(GL_BLEND);
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT,
                           reinterpret_cast<const void*>(start * sizeof(std::uint32_t)));
            drawCalls++;
        }
        if (!aside)
            continue;
        aside.reset();
        buffers->isFading = true;
        constexpr std::size_t WHOLE = 1; // the pass
        if (UsualMaterial()->Use(WHOLE, *buffers->faded->Picture(), globalValues))
            glDrawArrays(GL_TRIANGLES, static_cast<GLint>(firstFaded), Mesh::QUAD);
        firstFaded += Mesh::QUAD;
        drawCalls++;
    }
}

void Renderer::Upload(const std::vector<Vertex>& vertices) {
    glBindVertexArray(buffers->layout);
    glBindBuffer(GL_ARRAY_BUFFER, buffers->vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_STREAM_DRAW);
}

void Renderer::Copy(const Texture& from, const RenderTarget& to, const Material& material, std::size_t pass) {
    MakeReady();
    to.Bind();
    Mesh whole;
    const Vector2 screen = Application::Current().GetDevice().screen.size;
    whole.AddQuad({{}, screen}, {{0, 0}, {1, 1}}, {});
    Upload(whole.vertices);
    globalValues["_ScreenSize"] = {screen.x, screen.y, 0, 0};
    if (material.Use(pass, from, globalValues))
        glDrawArrays(GL_TRIANGLES, 0, static_cast<int>(whole.vertices.size()));
}
