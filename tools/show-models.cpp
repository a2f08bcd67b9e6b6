// Draws characters in space as they follow from their sheets, and stages, to look at them while writing one. Run it
// from the top folder:
//
//     show-models <picture>.png cast
//     show-models <picture>.png strays
//     show-models <picture>.png stage <stage> <character> <character>
//     show-models <picture>.png turn <character>
//     show-models places
//
// A character is named by its sheet, such as chr_0013_mina. "stage" shows a battle there from both sides, and says what
// the stage costs.
// "places" draws what the game shows of all stages where nobody walks in them, and writes the sprites for it: what lies
// behind the people of told scenes (content/pictures/demo), and small ones for lists (content/pictures/places.jpg and
// places).
// Run tools/draw-interface after it, since the story's titles are cut from them.

#include "engine/Application.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/core/Scene.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/FileRecords.hpp"
#include "figures/Look.hpp"
#include "figures/model/ModelMaker.hpp"
#include "figures/places/Places.hpp"
#include "figures/places/StageLook.hpp"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <memory>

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
        Add("stages/" + name + "/distance", "stage", &stage).Get<MeshRenderer>()->sortingOrder = 1;
        Add("stages/" + name + "/air", "stage-air", &stage).Get<MeshRenderer>()->sortingOrder = -9;
        Add("stages/" + name + "/lights", "stage-light", &stage);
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

    /// Four bytes a pixel, from the bottom up.
    std::vector<std::uint8_t> Pixels() {
        application.Step(1 / 60.0);
        application.GetRenderer().Draw();
        return application.GetRenderer().Picture().ReadPixels();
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

/// A battle as either player sees it while the camera waits, and what the stage costs.
void ShowStage(const std::string& file, const std::string& stage, const std::string& near, const std::string& far) {
    Show show({1440, 1280});
    std::size_t corners = 0;
    const auto start = std::chrono::steady_clock::now();
    for (const std::string& part : PartsOfStage(stage))
        corners += MakeModel(show.ThisContent(), part)->VertexCount();
    const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
    std::cout << stage << ": " << corners << " corners, made in " << time.count() << " ms\n";
    show.AddStage(stage);
    const auto look = FromJsonText<StageLook>(show.ThisContent().Read("stages/" + stage + ".json"));
    show.AddCharacter(near, {0, 0, 0}, 0);
    show.AddCharacter(far, {0, 0, 8}, 180);
    show.AddCamera({-2, 1.75f, -7.5f}, {-0.2f, 0.51f, 1.6f}, 34, {{0, 0}, {0.5f, 1}}).daylight = look.daylight;
    show.AddCamera({2, 1.75f, 15.5f}, {0.2f, 0.51f, 6.4f}, 34, {{0.5f, 0}, {0.5f, 1}}).daylight = look.daylight;
    show.Write(file);
}

/// Three bytes a pixel, from the top down.
struct Picture {
    Picture(int width, int height) : width(width), height(height), bytes(std::size_t(width * height) * 3) {}

    std::uint8_t* At(int x, int y) { return &bytes[std::size_t(y * width + x) * 3]; }

    void Put(Picture& other, int left, int top) {
        for (int y = 0; y < other.height; y++)
            std::copy_n(other.At(0, y), other.width * 3, At(left, top + y));
    }

    /// As JPEG: skies would make a PNG twice as large, or show steps with fewer colours.
    void Write(const std::string& file) {
        constexpr int QUALITY = 90;
        std::filesystem::create_directories(std::filesystem::path(file).parent_path());
        const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
            SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), width, height, 24, width * 3, SDL_PIXELFORMAT_RGB24),
            &SDL_FreeSurface);
        if (!surface || IMG_SaveJPG(surface.get(), file.c_str(), QUALITY) != 0)
            throw std::runtime_error("can't write " + file + ": " + SDL_GetError());
    }

    int width, height;
    std::vector<std::uint8_t> bytes;
};

/// A stage without anybody. It is drawn at double size, so that edges are smooth.
Picture DrawPlace(const std::string& stage, int width, int height, Vector3 from, Vector3 to, float fieldOfView) {
    Show show({2 * float(width), 2 * float(height)});
    show.AddStage(stage);
    show.AddCamera(from, to, fieldOfView);
    const std::vector<std::uint8_t> pixels = show.Pixels();
    const auto at = [&](int x, int y, int colour) {
        return pixels[std::size_t((2 * height - 1 - y) * 2 * width + x) * 4 + std::size_t(colour)];
    };
    Picture picture(width, height);
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            for (int i = 0; i < 3; i++)
                picture.At(x, y)[i] = std::uint8_t((at(2 * x, 2 * y, i) + at(2 * x + 1, 2 * y, i) +
                                                    at(2 * x, 2 * y + 1, i) + at(2 * x + 1, 2 * y + 1, i) + 2) /
                                                   4);
    return picture;
}

std::ofstream OpenSprite(const std::string& name) {
    const std::filesystem::path file = "content/sprites/" + name + ".json";
    std::filesystem::create_directories(file.parent_path());
    return std::ofstream(file);
}

/// A part of a sheet, whose upper left corner is given.
void WritePart(const std::string& name, const std::string& file, const Picture& sheet, int left, int top, int width,
               int height) {
    OpenSprite("places/" + name) << "{\"picture\": \"" << file << "\", \"size\": [" << width << ", " << height
                                 << "], \"uv\": {\"min\": [" << double(left) / sheet.width << ", "
                                 << 1 - double(top + height) / sheet.height << "], \"size\": ["
                                 << double(width) / sheet.width << ", " << double(height) / sheet.height << "]}}\n";
}

/// Upright, as it lies behind who speaks.
void DrawBackground(const std::string& stage) {
    Picture picture = DrawPlace(stage, 1080, 1920, {-1.4f, 1.7f, -6.2f}, {0.3f, 2.6f, 6}, 50);
    picture.Write("content/pictures/demo/" + stage + ".jpg");
    OpenSprite("demo/bg/" + stage) << "{\"picture\": \"demo/" << stage << ".jpg\", \"size\": [" << picture.width << ", "
                                   << picture.height << "]}\n";
}

/// All on one sheet, each with a little more around it than is shown, so that no neighbour is seen at its edges.
void DrawPlaces(const std::vector<std::string>& stages) {
    constexpr int COLUMNS = 2, WIDTH = 976, HEIGHT = 640, SHOWN_WIDTH = 960;
    Picture sheet(COLUMNS * WIDTH, (int(stages.size()) + COLUMNS - 1) / COLUMNS * HEIGHT);
    for (int i = 0; i < int(stages.size()); i++) {
        const std::string& stage = stages[std::size_t(i)];
        const int left = i % COLUMNS * WIDTH, top = i / COLUMNS * HEIGHT;
        Picture picture = DrawPlace(stage, WIDTH, HEIGHT, {-1.2f, 2.4f, -5}, {0.6f, 2.2f, 6}, 46);
        sheet.Put(picture, left, top);
        WritePart(stage, "places.jpg", sheet, left + (WIDTH - SHOWN_WIDTH) / 2, top + 2, SHOWN_WIDTH, HEIGHT - 4);
    }
    sheet.Write("content/pictures/places.jpg");
}

/// What the rows of a list show. After the first, which is a part of the place as it is drawn above, they are nearer,
/// and where the other player looks. Each place has a sheet of its own: a list waits for no others.
void DrawStrips(const std::string& stage) {
    struct View {
        Vector3 from, to;
        float fieldOfView;
    };
    // Whoever adds one also raises PARTS in StoryRowItems.cpp.
    const std::vector<View> views{{{-1.2f, 2.4f, -5}, {0.6f, 2.55f, 6}, 15.4f},
                                  {{0, 2.2f, -4}, {-3.6f, 2.45f, 6}, 12},
                                  {{1.2f, 2.4f, 13}, {-0.6f, 2.6f, 2}, 15},
                                  {{0, 2.2f, -4}, {3.6f, 2.45f, 6}, 12},
                                  {{0, 2.2f, 12}, {-3.6f, 2.45f, 2}, 12}};
    constexpr int WIDTH = 976, HEIGHT = 204, SHOWN_WIDTH = 960, SHOWN_HEIGHT = 200;
    Picture sheet(WIDTH, int(views.size()) * HEIGHT);
    for (int i = 0; i < int(views.size()); i++) {
        const View& view = views[std::size_t(i)];
        Picture picture = DrawPlace(stage, WIDTH, HEIGHT, view.from, view.to, view.fieldOfView);
        sheet.Put(picture, 0, i * HEIGHT);
        WritePart(stage + "-wide" + (i > 0 ? "-" + std::to_string(i) : ""), "places/" + stage + ".jpg", sheet,
                  (WIDTH - SHOWN_WIDTH) / 2, i * HEIGHT + (HEIGHT - SHOWN_HEIGHT) / 2, SHOWN_WIDTH, SHOWN_HEIGHT);
    }
    sheet.Write("content/pictures/places/" + stage + ".jpg");
}

}

int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    try {
        if (words.size() == 2 && (words[1] == "cast" || words[1] == "strays"))
            ShowCast(words[0], words[1] == "strays");
        else if (words == std::vector<std::string>{"places"}) {
            const std::vector<std::string> stages = Content("content").NamesIn("stages");
            std::ranges::for_each(stages, DrawBackground);
            DrawPlaces(stages);
            std::ranges::for_each(stages, DrawStrips);
        } else if (words.size() == 3 && words[1] == "turn")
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
