// Draws characters in space as they follow from their sheets, and stages, to look at them while writing one. Run it
// from the top folder:
//
//     show-models <picture>.png cast
//     show-models <picture>.png strays
//     show-models <picture>.png stage <stage> <character> <character>
//     show-models <picture>.png turn <character>
//     show-models <picture>.png places
//     show-models <folder> backgrounds
//
// A character is named by its sheet, such as chr_0013_mina.
// "places" makes content/pictures/places.png, from which the story shows where battles are fought, and "backgrounds"
// what lies behind the people of its scenes: content/pictures/demo.

#include "engine/Application.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/core/Scene.hpp"
#include "engine/core/Scenes.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/drawing/Renderer.hpp"
#include "figures/Look.hpp"
#include "figures/model/ModelMaker.hpp"

#include <iostream>

namespace {

class Show {
public:
    explicit Show(Vector2 size) : application(TypeTable(), Content("content")) {
        Renderer& renderer = application.GetRenderer();
        renderer.resolution = size;
        renderer.makeMesh = [this](const std::string& name) { return MakeModel(ThisContent(), name); };
    }

    const Content& ThisContent() { return application.GetScenes().GetContent(); }

    GameObject& AddStage(const std::string& name) {
        GameObject& stage = Add("stages/" + name, "stage");
        Add("stages/" + name + "/distance", "stage", &stage);
        return stage;
    }

    GameObject& Add(const std::string& mesh, const std::string& material, GameObject* parent = nullptr) {
        GameObject& object = (parent ? *parent : application.GetScenes().Persistent().Root()).AddChild(mesh);
        auto& renderer = object.Add<MeshRenderer>();
        renderer.mesh = mesh;
        renderer.materials = {material};
        return object;
    }

    GameObject& AddCharacter(const std::string& asset, Vector3 place, float turn) {
        GameObject& body = Add(asset + "/body", "cloth");
        body.GetTransform().anchoredPosition = place;
        body.GetTransform().localRotation = Quaternion::Euler({0, turn, 0});
        const Rig rig(Look::Read(ThisContent(), asset));
        rig.Build(body);
        GameObject& head = *body.Find(rig.PathOf("Head"));
        Add(asset + "/face", "toon-face", &head);
        Add(asset + "/hair", "toon", &head);
        for (const auto& [part, node] : {std::pair("/weapon", "RWeapon"), {"/left-weapon", "LWeapon"}})
            if (MakeModel(ThisContent(), asset + part))
                Add(asset + part, "cloth", body.Find(rig.PathOf(node)));
        Pose(body, rig);
        GameObject& shadow = Add("shadow", "shadow");
        shadow.GetTransform().anchoredPosition = place + Vector3{0, 0.02f, 0};
        shadow.GetTransform().localScale = {0.7f, 1, 0.7f};
        return body;
    }

    /// Ready to fight.
    static void Pose(GameObject& body, const Rig& rig) {
        for (const auto& [node, angles] : {std::pair<const char*, Vector3>("RArm1", {-22, 8, -18}),
                                           {"RArm2", {-52, 0, 8}},
                                           {"LArm1", {-10, -8, 22}},
                                           {"LArm2", {-42, 0, -10}},
                                           {"LLeg1", {-12, -10, -6}},
                                           {"LLeg2", {16, 0, 0}},
                                           {"RLeg1", {4, 14, 9}},
                                           {"RLeg2", {10, 0, 0}}})
            body.Find(rig.PathOf(node))->GetTransform().localRotation = Quaternion::Euler(angles);
    }

    Camera& AddCamera(Vector3 from, Vector3 to, float fieldOfView, Rect viewport = {{0, 0}, {1, 1}}) {
        auto& camera = application.GetScenes().Persistent().Root().AddChild("camera").Add<Camera>();
        camera.GetTransform().anchoredPosition = from;
        camera.GetTransform().localRotation = Quaternion::Look(to - from);
        camera.fieldOfView = fieldOfView;
        camera.cullingMask = 1;
        camera.viewport = viewport;
        camera.background = {0.55f, 0.66f, 0.76f, 1};
        return camera;
    }

    void Write(const std::string& file) {
        application.Step(1 / 60.0);
        application.GetRenderer().WritePicture(file);
    }

private:
    Application application;
};

void ShowCast(const std::string& file, bool areStrays) {
    constexpr int COLUMNS = 6, ROWS = 4;
    Show show({1440, 1600});
    const std::vector<std::string> cast = show.ThisContent().NamesIn("characters");
    for (int i = 0; i < std::min(static_cast<int>(cast.size()), COLUMNS * ROWS); i++) {
        const float x = static_cast<float>(i) * 8;
        const std::string& asset = cast[static_cast<std::size_t>(i)];
        show.AddCharacter(areStrays ? Look::StrayOf(asset) : asset, {x, 0, 0}, 180);
        show.AddCamera({x + 0.7f, 1.5f, -4.6f}, {x, 1.08f, 0}, 31,
                       {{static_cast<float>(i % COLUMNS) / COLUMNS, 1 - static_cast<float>(i / COLUMNS + 1) / ROWS},
                        {1.0f / COLUMNS, 1.0f / ROWS}});
    }
    show.Write(file);
}

void ShowFromAllSides(const std::string& file, const std::string& asset) {
    Show show({1440, 1600});
    show.AddCharacter(asset, {}, 0);
    for (int i = 0; i < 4; i++) {
        const float angle = 0.25f + 1.5708f * static_cast<float>(i), half = 0.5f;
        const auto from = [&](float far, float height) {
            return Vector3{std::sin(angle) * far, height, std::cos(angle) * far};
        };
        show.AddCamera(from(4.6f, 1.4f), {0, 0.98f, 0}, 27, {{static_cast<float>(i) / 4, half}, {0.25f, half}});
        show.AddCamera(from(2.2f, 1.7f), {0, 1.62f, 0}, 22, {{static_cast<float>(i) / 4, 0}, {0.25f, half}});
    }
    show.Write(file);
}

void ShowStage(const std::string& file, const std::string& stage, const std::string& near, const std::string& far) {
    Show show({720, 1280});
    show.AddStage(stage);
    show.AddCharacter(near, {0, 0, 0}, 0);
    show.AddCharacter(far, {0, 0, 8}, 180);
    show.AddCamera({1.25f, 1.95f, -4.1f}, {0.05f, 0.95f, 1.6f}, 46);
    show.Write(file);
}

/// All stages, one below the other, without anybody.
void ShowPlaces(const std::string& file) {
    const std::vector<std::string> stages = Content("content").NamesIn("stages");
    Show show({960, 640 * static_cast<float>(stages.size())});
    for (int i = 0; i < static_cast<int>(stages.size()); i++) {
        const float x = static_cast<float>(i) * 1000;
        show.AddStage(stages[static_cast<std::size_t>(i)]).GetTransform().anchoredPosition = {x, 0, 0};
        const float height = 1 / static_cast<float>(stages.size());
        show.AddCamera({x + 1.2f, 2.4f, -5}, {x, 1.9f, 6}, 46,
                       {{0, 1 - static_cast<float>(i + 1) * height}, {1, height}});
    }
    show.Write(file);
}

/// Each stage by itself, upright, as it lies behind who speaks.
void ShowBackgrounds(const std::string& folder) {
    for (const std::string& stage : Content("content").NamesIn("stages")) {
        Show show({1080, 1920});
        show.AddStage(stage);
        show.AddCamera({1.2f, 1.7f, -6.2f}, {0, 2.6f, 6}, 50);
        show.Write(folder + '/' + stage + ".png");
    }
}

}

int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    try {
        if (words.size() == 2 && (words[1] == "cast" || words[1] == "strays"))
            ShowCast(words[0], words[1] == "strays");
        else if (words.size() == 2 && words[1] == "places")
            ShowPlaces(words[0]);
        else if (words.size() == 2 && words[1] == "backgrounds")
            ShowBackgrounds(words[0]);
        else if (words.size() == 3 && words[1] == "turn")
            ShowFromAllSides(words[0], words[2]);
        else if (words.size() == 5 && words[1] == "stage")
            ShowStage(words[0], words[2], words[3], words[4]);
        else
            throw std::runtime_error("see the top of tools/show-models.cpp");
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
