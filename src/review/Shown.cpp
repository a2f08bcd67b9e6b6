#include "engine/Application.hpp"
#include "engine/animation/Animators.hpp"
#include "engine/assets/DataAsset.hpp"
#include "engine/core/LogPlace.hpp"
#include "engine/core/Objects.hpp"
#include "engine/core/Scene.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/loading/Template.hpp"
#include "review/Review.hpp"

namespace {

using Read = void (*)(Review& review, const std::string& name, const std::string& path);

void ReadData(Review&, const std::string& name, const std::string&) {
    (void)DataAsset::Named(name);
}

void ReadMotions(Review&, const std::string& name, const std::string&) {
    (void)Application::Current().GetAnimators().Load(name);
}

void ReadMaterial(Review&, const std::string& name, const std::string&) {
    (void)Application::Current().GetRenderer().Materials().Get(name);
}

void ReadStage(Review&, const std::string& name, const std::string&) {
    (void)Application::Current().GetRenderer().Meshes().Get("stages/" + name);
}

/// Its objects never wake, so they need nothing of what surrounds them in the game.
void ReadTemplate(Review& review, const std::string& name, const std::string& path) {
    GameObject& asleep = Application::Current().GetScenes().Persistent().Root().AddChild("asleep");
    asleep.SetActive(false);
    const Finally destroy([&asleep] { Application::Current().GetObjects().DestroyImmediate(asleep); });
    const GameObject& made = Instantiate(Template<GameObject>{name}, asleep);
    for (const MeshRenderer* const renderer : made.GetInChildren<MeshRenderer>(true)) {
        for (const std::string& material : renderer->materials)
            review.ExpectFile("materials/" + material + ".json", path);
        const bool hasSheet = renderer->mesh.starts_with("chr_") || renderer->mesh.starts_with("stages/");
        if (!hasSheet) // which is read by itself
            (void)renderer->Mesh();
    }
}

constexpr std::pair<const char*, Read> READERS[] = {
    {"data/", ReadData},          {"motions/", ReadMotions}, {"cameras/", ReadMotions},   {"animators/", ReadMotions},
    {"materials/", ReadMaterial}, {"stages/", ReadStage},    {"templates/", ReadTemplate}};

}

void CheckShown(Review& review) {
    const LogSink usual = SetLogSink([&review](const std::string& line) { review.Tell(line); });
    const Finally restore([&usual] { SetLogSink(usual); });
    for (const auto& [folder, read] : READERS)
        for (const std::string& path : review.GetContent().PathsIn(folder)) {
            const LogPlace place(path);
            const std::size_t start = std::string_view(folder).size();
            try {
                read(review, path.substr(start, path.rfind('.') - start), path);
            } catch (const std::exception& error) {
                const std::string mistake = error.what();
                review.Tell(mistake.starts_with(path) ? mistake : path + ": " + mistake);
            }
        }
}
