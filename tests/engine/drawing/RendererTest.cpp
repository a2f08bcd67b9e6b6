#include "engine/drawing/Renderer.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/GlyphAtlas.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/Cipher.hpp"
#include "engine/ui/Raycast.hpp"
#include "engine/ui/RectMask.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <random>
#include <sstream>
#include <sys/resource.h>

namespace {

const Color RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1}, BLACK{0, 0, 0, 1};

/// A white pixel beside an invisible black one.
constexpr const char* PNG = "iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAYAAAD0In+KAAAADklEQVR42mP4DwQMQAAAGe8D"
                            "/XGg2n4AAAAASUVORK5CYII=";

/// A screen of 100 by 100 units, drawn with 200 by 200 pixels.
class RendererTest : public testing::Test {
protected:
    RendererTest() {
        engine.GetApplication().GetDevice().screen.size = {100, 100};
        renderer.resolution = {200, 200};
        canvas = &AddCanvas("canvas");
    }

    Canvas& AddCanvas(const std::string& name) {
        Canvas& added = engine.AddObject(name).Add<Canvas>();
        added.referenceResolution = {100, 100};
        return added;
    }

    static Image& AddImage(GameObject& parent, const Rect& place, Color color) {
        GameObject& object = parent.AddChild("image");
        Transform& transform = object.GetTransform();
        transform.anchorMin = transform.anchorMax = transform.pivot = {0, 0};
        transform.anchoredPosition = place.min;
        transform.sizeDelta = place.size;
        Image& image = object.Add<Image>();
        image.color = color;
        return image;
    }

    Text& AddText(const char* words, float fontSize) {
        Text& text = canvas->GetGameObject().AddChild("text").Add<Text>();
        text.GetTransform().sizeDelta = {100, 40};
        text.text = words;
        text.fontSize = fontSize;
        return text;
    }

    void Draw() {
        engine.Run(1);
        renderer.Draw();
        pixels = renderer.Picture().ReadPixels();
    }

    /// In units of the screen.
    Color At(float x, float y) const { return Pixel(pixels, 200, x * 2, y * 2); }

    static Color Pixel(const std::vector<std::uint8_t>& pixels, int width, float x, float y) {
        const std::size_t place =
            (static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)) * 4;
        const auto channel = [&](std::size_t i) { return static_cast<float>(pixels[place + i]) / 255; };
        return {channel(0), channel(1), channel(2), channel(3)};
    }

    static void ExpectColor(Color shown, Color expected) {
        EXPECT_NEAR(shown.r, expected.r, 0.01);
        EXPECT_NEAR(shown.g, expected.g, 0.01);
        EXPECT_NEAR(shown.b, expected.b, 0.01);
    }

    TestEngine engine{{}, Content(CONTENT_FOLDER)};
    Renderer& renderer = engine.GetApplication().GetRenderer();
    Canvas* canvas = nullptr;
    std::vector<std::uint8_t> pixels;
};

}

TEST_F(RendererTest, LaterObjectsAndHigherCanvasesLieInFront) {
    GameObject& root = canvas->GetGameObject();
    AddImage(root, {{0, 0}, {60, 100}}, RED);
    AddImage(root, {{40, 0}, {60, 100}}, GREEN);
    Canvas& lower = AddCanvas("lower");
    lower.order = -1;
    AddImage(lower.GetGameObject(), {{0, 0}, {100, 100}}, BLUE);
    root.GetTransform().sizeDelta = {};
    Draw();
    ExpectColor(At(30, 50), RED);
    ExpectColor(At(50, 50), GREEN);
    canvas->order = -2;
    Draw();
    ExpectColor(At(50, 50), BLUE);
    EXPECT_EQ(renderer.DrawCalls(), 1u) << "what an opaque layer hides costs nothing";
}

TEST_F(RendererTest, MasksCutAndGroupsFade) {
    Image& window = AddImage(canvas->GetGameObject(), {{20, 20}, {40, 40}}, BLACK);
    window.GetGameObject().Add<RectMask>();
    Image& inside = AddImage(window.GetGameObject(), {{20, -100}, {400, 400}}, RED);
    inside.GetGameObject().Add<CanvasGroup>().alpha = 0.5f;
    Draw();
    ExpectColor(At(30, 50), BLACK);
    ExpectColor(At(50, 50), {0.5f, 0, 0});
    ExpectColor(At(50, 70), BLACK);
    ExpectColor(At(61, 50), BLACK);
}

namespace {

/// Red, with green over its right half.
class Layers : public Graphic {
    void FillMesh(Mesh& mesh) const override {
        mesh.opacity = color.a;
        mesh.AddQuad({{-50, -50}, {100, 100}}, {}, RED);
        mesh.AddQuad({{0, -50}, {50, 100}}, {}, GREEN);
    }
};

}

TEST_F(RendererTest, OverlappingPartsFadeAsOnePicture) {
    GameObject& root = canvas->GetGameObject();
    AddImage(root, {{0, 0}, {100, 100}}, BLUE);
    root.AddChild("layers").Add<Layers>().color.a = 0.5f;
    Draw();
    ExpectColor(At(25, 50), {0.5f, 0, 0.5f});
    ExpectColor(At(75, 50), {0, 0.5f, 0.5f});
    GameObject& second = root.AddChild("second"); // each by itself, though one call could draw both
    second.Add<Layers>();
    second.Add<CanvasGroup>().alpha = 0.5f;
    Draw();
    ExpectColor(At(25, 50), {0.75f, 0, 0.25f});
    ExpectColor(At(75, 50), {0, 0.75f, 0.25f});
}

TEST_F(RendererTest, CameraKeepsItsLastPictureWhenItIsSwitchedOff) {
    Camera& camera = engine.AddObject("camera").Add<Camera>();
    camera.target = std::make_shared<RenderTarget>(50, 50);
    camera.background = GREEN;
    canvas->camera = &camera;
    Image& image = AddImage(canvas->GetGameObject(), {{0, 0}, {50, 100}}, RED);
    GameObject& screen = AddCanvas("screen").GetGameObject();
    RawImage& shown = screen.AddChild("shown").Add<RawImage>();
    shown.GetTransform().sizeDelta = {100, 100};
    shown.texture = camera.target->Picture();
    Draw();
    ExpectColor(At(25, 50), RED);
    ExpectColor(At(75, 50), GREEN);
    camera.SetEnabled(false);
    image.color = BLUE;
    Draw();
    ExpectColor(At(25, 50), RED);
}

namespace {

/// One colour everywhere, from a property. `min` keeps Mesa's software driver from a shortcut that confuses colours.
std::shared_ptr<const Shader> TintShader(const std::string& blending = "") {
    return std::make_shared<Shader>("#pass\n" + blending + R"(
#ifdef VERTEX
layout(location = 0) in vec2 position;
uniform vec4 _ScreenSize;
void main() { gl_Position = vec4(position / _ScreenSize.xy * 2.0 - 1.0, 0.0, 1.0); }
#else
uniform vec3 _Tint;
uniform float _Strength;
out vec4 result;
void main() {
#ifdef INVERTED
    result = vec4(1.0 - _Tint, 1.0);
#else
    result = vec4(min(_Tint * _Strength, 1.0), 1.0);
#endif
}
#endif)");
}

}

TEST_F(RendererTest, CopiesThroughAMaterial) {
    const RenderTarget from(4, 4), to(8, 8);
    Material material{.shader = TintShader(), .values = {{"_Tint", {1, 0, 0}}, {"_Strength", {1}}}};
    const auto copied = [&] {
        renderer.Copy(*from.Picture(), to, material);
        return Pixel(to.ReadPixels(), 8, 7, 7);
    };
    ExpectColor(copied(), RED);
    material.keywords = {"INVERTED"};
    ExpectColor(copied(), {0, 1, 1});
    material = {.shader = material.shader, .values = {{"_Strength", {1}}}};
    ExpectColor(copied(), BLACK); // not what another material has set
    renderer.globalValues["_Tint"] = {0, 1, 0};
    ExpectColor(copied(), GREEN);
}

TEST_F(RendererTest, PropertiesSetTheBlending) {
    struct Case {
        float source, target, operation;
        Color expected;
    };
    const Color under{0.5f, 0.5f, 0.5f}, tint{0.25f, 0.5f, 1};
    const Case cases[] = {
        {1, 0, 0, tint},          {1, 1, 0, {0.75f, 1, 1}}, {2, 0, 0, {0.125f, 0.25f, 0.5f}},
        {1, 1, 2, {0.25f, 0, 0}}, {1, 1, 1, {0, 0, 0.5f}},  {99, 1, 0, under}, // no such factor: 0
    };
    AddImage(canvas->GetGameObject(), {{0, 0}, {100, 100}}, under);
    const auto shared = std::make_shared<Material>(Material{.shader = TintShader("#blend _SrcMode _DstMode _BlendOp")});
    AddImage(canvas->GetGameObject(), {{0, 0}, {100, 100}}, {}).material = shared;
    Material& material = *shared;
    material.values = {{"_Tint", {tint.r, tint.g, tint.b}}, {"_Strength", {1}}};
    for (const Case& test : cases) {
        SCOPED_TRACE(&test - cases);
        material.values["_SrcMode"] = {test.source};
        material.values["_DstMode"] = {test.target};
        material.values["_BlendOp"] = {test.operation};
        Draw();
        ExpectColor(At(50, 50), test.expected);
    }
    EXPECT_THROW(TintShader("#blend one two"), std::runtime_error);
}

TEST_F(RendererTest, GraphicsWithOneMaterialAreDrawnTogether) {
    Image& left = AddImage(canvas->GetGameObject(), {{0, 0}, {50, 100}}, {});
    Image& right = AddImage(canvas->GetGameObject(), {{50, 0}, {50, 100}}, {});
    left.material = right.material = std::make_shared<Material>(
        Material{.shader = TintShader(), .values = {{"_Tint", {1, 0, 0}}, {"_Strength", {1}}}});
    Draw();
    EXPECT_EQ(renderer.DrawCalls(), 1u);
    right.material = std::make_shared<Material>(
        Material{.shader = left.material->shader, .values = {{"_Tint", {0, 0, 1}}, {"_Strength", {0.5f}}}});
    Draw();
    ExpectColor(At(25, 50), RED);
    ExpectColor(At(75, 50), {0, 0, 0.5f});
}

TEST_F(RendererTest, OneFaultyGraphicDoesNotTakeTheOthersAlong) {
    class Faulty : public Component, public MeshEffect {
        void ModifyMesh(Mesh&) override { throw std::runtime_error("no mesh"); }
    };
    AddImage(canvas->GetGameObject(), {{0, 0}, {100, 100}}, GREEN);
    Image& unreadable = AddImage(canvas->GetGameObject(), {{0, 0}, {100, 100}}, RED);
    unreadable.material = std::make_shared<Material>(Material{.shader = std::make_shared<Shader>("#pass\nnonsense")});
    Draw();
    Draw();
    ExpectColor(At(50, 50), GREEN);
    EXPECT_EQ(engine.Log().size(), 1u) << "told once, not in every frame";
    unreadable.material = nullptr;
    unreadable.GetGameObject().Add<Faulty>();
    Draw();
    ExpectColor(At(50, 50), GREEN);
}

/// Pictures in canvases of all kinds: the topmost one that is seen at a point is the one that a finger finds there.
TEST_F(RendererTest, WhatIsSeenInFrontTakesTheTouch) {
    std::mt19937 random(7);
    const auto pick = [&random](int below) { return static_cast<int>(random() % static_cast<unsigned>(below)); };
    const auto pickPlace = [&](int below) { return static_cast<float>(pick(below)); };
    std::vector<Camera*> cameras{nullptr};
    for (const float depth : {2.0f, -1.0f, 5.0f}) {
        cameras.push_back(&engine.AddObject("camera").Add<Camera>());
        cameras.back()->depth = depth;
        cameras.back()->clearMode = ClearMode::Nothing;
    }
    cameras[2]->SetEnabled(false);
    cameras[3]->target = std::make_shared<RenderTarget>(10, 10);
    std::vector<Image*> images;
    for (int i = 0; i < 24; i++) {
        Canvas& layer = AddCanvas("layer");
        layer.order = pick(4);
        layer.camera = cameras[static_cast<std::size_t>(pick(4))];
        for (int j = 0; j < 2; j++) {
            const Rect place{{pickPlace(80), pickPlace(80)}, {pickPlace(40), pickPlace(40)}};
            images.push_back(
                &AddImage(layer.GetGameObject(), place, {static_cast<float>(images.size() + 1) / 51, 1, 0}));
        }
        if (pick(3) == 0) {
            Transform& mask = layer.GetGameObject().Add<RectMask>().GetTransform();
            mask.sizeDelta = {60, 60};
            mask.localRotation = Quaternion::Euler({0, 0, pickPlace(2) * 30});
        }
    }
    Draw();
    int found = 0;
    for (int round = 0; round < 400; round++) {
        const Vector2 point{static_cast<float>(pick(200)) / 2, static_cast<float>(pick(200)) / 2};
        const std::vector<GameObject*> hit = RaycastAll(point + Vector2{0.25f, 0.25f});
        SCOPED_TRACE(std::to_string(point.x) + ", " + std::to_string(point.y));
        ExpectColor(At(point.x, point.y), hit.empty() ? BLACK : hit.front()->Get<Image>()->color);
        found += !hit.empty();
    }
    EXPECT_GT(found, 100);
}

TEST_F(RendererTest, TextIsAsWideAsItWasMeasured) {
    Text& text = AddText("HHHH", 20);
    text.alignment = TextAnchor::MiddleCenter;
    for (const float scale : {1.0f, 0.5f, 1.3f}) {
        text.GetTransform().localScale = {scale, scale, 1};
        Draw();
        float left = 100, right = 0;
        for (float x = 0; x < 100; x += 0.5f)
            if (At(x, 50).r > 0.5f) {
                left = std::min(left, x);
                right = std::max(right, x);
            }
        const float width = text.Layout().Size().x * scale;
        EXPECT_NEAR(right - left, width, 6 * scale) << scale << ": letters have some room beside them";
        EXPECT_NEAR((left + right) / 2, 50, 1) << scale;
    }
}

TEST_F(RendererTest, LinesOfTextStayApartWhenTheyLieOnTheirSide) {
    Text& text = AddText("HHHH\nHHHH", 20);
    text.alignment = TextAnchor::MiddleCenter;
    text.GetTransform().localRotation = Quaternion::Euler({0, 0, 270});
    Draw();
    float left = 100, right = 0;
    for (float x = 0; x < 100; x += 0.5f)
        for (float y = 20; y < 80; y += 0.5f)
            if (At(x, y).r > 0.5f) {
                left = std::min(left, x);
                right = std::max(right, x);
            }
    EXPECT_GT(right - left, 1.5f * text.fontSize);
}

TEST_F(RendererTest, EmojiHaveTheirOwnColours) {
    Text& text = AddText("🟥", 60);
    text.alignment = TextAnchor::MiddleCenter;
    text.color = GREEN;
    Draw();
    EXPECT_GT(At(50, 50).r, 0.7f);
    EXPECT_LT(At(50, 50).g, 0.4f);
    ExpectColor(At(5, 50), BLACK);
}

TEST_F(RendererTest, WrittenPictureCanBeShownAgain) {
    GameObject& root = canvas->GetGameObject();
    AddImage(root, {{0, 0}, {50, 50}}, RED);
    AddImage(root, {{50, 0}, {50, 50}}, GREEN);
    AddImage(root, {{0, 50}, {50, 50}}, BLUE);
    Draw();
    const std::vector<std::uint8_t> before = pixels;
    const std::filesystem::path file = std::filesystem::path(testing::TempDir()) / "WrittenPictureCanBeShownAgain.png";
    renderer.WritePicture(file.string());
    std::ostringstream bytes;
    bytes << std::ifstream(file, std::ios::binary).rdbuf();
    std::filesystem::remove(file);

    RawImage& shown = AddCanvas("screen").GetGameObject().AddChild("shown").Add<RawImage>();
    shown.GetTransform().sizeDelta = {100, 100};
    shown.texture = Texture::FromFile(bytes.str());
    root.SetActive(false);
    Draw();
    EXPECT_EQ(pixels, before);
    EXPECT_THROW(Texture::FromFile(bytes.str().substr(0, 20)), std::runtime_error);
    std::string huge = bytes.str();
    huge[17] = huge[21] = 1; // 65,536 pixels more each way
    EXPECT_THROW(Texture::FromFile(huge), std::runtime_error);
    EXPECT_THROW(Texture::FromFile("GIF89a" + std::string(100, '\1')), std::runtime_error);
    EXPECT_THROW(renderer.WritePicture("no/such/folder/picture.png"), std::runtime_error);
}

/// Each states a small size where the check looks for it. Another reader finds another picture in it.
TEST_F(RendererTest, NoPictureIsReadAsAnotherThanItWasCheckedAs) {
    const std::string jpeg = FromBase64(
        "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAFA3PEY8MlBGQUZaVVBfeMiCeG5uePWvuZHI////////////////////////////////////////"
        "////////////wAALCAABAAEBAREA/8QAFAABAAAAAAAAAAAAAAAAAAAABP/EABQQAQAAAAAAAAAAAAAAAAAAAAD/2gAIAQEAAD8Aa//Z");
    const std::string png = FromBase64(PNG);
    EXPECT_TRUE(Texture::FromFile(jpeg));
    EXPECT_TRUE(Texture::FromFile(png));

    const std::string drawing = "<svg xmlns='http://www.w3.org/2000/svg' width='40' height='40'></svg>";
    EXPECT_THROW(Texture::FromFile("\xFF\xD8\xFF\xC0" + std::string(9, '\t') + drawing), std::runtime_error);

    const std::string frame = jpeg.substr(jpeg.find("\xFF\xC0"), 13);
    const auto length = static_cast<char>(jpeg.size()); // of all up to the second frame, which no reader of JPEG sees
    const std::string hidden = std::string{'\xFF', 0, 0, length} + jpeg.substr(2) + frame + "\xFF\xD9";
    EXPECT_THROW(Texture::FromFile(jpeg.substr(0, 2) + hidden), std::runtime_error);

    const std::string other{0, 0, 0, 8, 'o', 't', 'H', 'r', 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 0};
    EXPECT_THROW(Texture::FromFile(png.substr(0, 8) + other + png.substr(8)), std::runtime_error);
}

TEST_F(RendererTest, ALetterThatHasNoRoomTakesNoMemory) {
    const auto most = [] { // kilobytes, until now
        rusage usage{};
        getrusage(RUSAGE_SELF, &usage);
        return usage.ru_maxrss;
    };
    const ShapedGlyph letter = Font::Of(FontScript::Japanese).Shape("W").front();
    GlyphAtlas atlas;
    EXPECT_TRUE(atlas.Find(letter.glyph, {.font = letter.font, .pixels = 20}));
    const long before = most();
    EXPECT_FALSE(atlas.Find(letter.glyph, {.font = letter.font, .pixels = 20'000}));
    EXPECT_LT(most() - before, 100'000);
}

/// On white, nothing gets dark where its pixels mix.
TEST_F(RendererTest, EdgesOfPicturesKeepTheirColour) {
    AddImage(canvas->GetGameObject(), {{0, 0}, {100, 100}}, {1, 1, 1, 1});
    RawImage& shown = AddCanvas("screen").GetGameObject().AddChild("shown").Add<RawImage>();
    shown.GetTransform().sizeDelta = {100, 100};
    shown.texture = Texture::FromFile(FromBase64(PNG));
    Draw();
    for (const float x : {10.0f, 40.0f, 50.0f, 60.0f, 90.0f})
        ExpectColor(At(x, 50), {1, 1, 1, 1});
}

/// Lines of a pixel each on the left, a plain half on the right.
TEST_F(RendererTest, ReducedPicturesOfAssetsLoseOnlyTheirDetails) {
    GameObject& drawn = canvas->GetGameObject();
    AddImage(drawn, {{50, 0}, {50, 100}}, RED);
    for (int line = 0; line < 50; line++)
        AddImage(drawn, {{float(line), 0}, {0.5f, 100}}, GREEN);
    const std::filesystem::path file = std::filesystem::path(testing::TempDir()) / "ReducedPicturesOfAssets.png";
    Draw();
    renderer.WritePicture(file.string());
    Content files;
    files.Add("pictures/lines.png", Content(file.parent_path()).Read(file.filename().string()));
    std::filesystem::remove(file);
    auto source = std::make_shared<AssetSource>(files, engine.GetApplication().GetScenes().Types());
    RawImage& shown = AddCanvas("screen").GetGameObject().AddChild("shown").Add<RawImage>();
    shown.GetTransform().sizeDelta = {100, 100};
    shown.texture = source->Load<Texture>("lines.png").Get();
    drawn.SetActive(false);

    Draw();
    const std::vector<std::uint8_t> whole = pixels;
    ExpectColor(At(20, 50), GREEN);
    ExpectColor(At(20.5f, 50), BLACK);
    for (const int reduction : {1, 2}) {
        renderer.textureReduction = reduction;
        Draw();
        ExpectColor(At(20, 50), {0, 0.5f, 0, 1});
        ExpectColor(At(20.5f, 50), {0, 0.5f, 0, 1});
        ExpectColor(At(47, 50), {0, 0.5f, 0, 1});
        ExpectColor(At(53, 50), RED);
    }
    renderer.textureReduction = 0;
    Draw();
    EXPECT_EQ(pixels, whole);
    source.reset(); // as a bundle that has closed: what was loaded from it stays
    renderer.textureReduction = 1;
    Draw();
    EXPECT_EQ(pixels, whole);
}

TEST_F(RendererTest, TextStaysReadableWhenTheAtlasIsFull) {
    AddText("Hello", 20);
    Draw();
    const std::vector<std::uint8_t> before = pixels;
    Text& growing = AddText("ABCDEFGH", 100);
    growing.color.a = 0; // off the screen it would get no glyphs
    const unsigned generation = renderer.Glyphs().Generation();
    for (int frame = 0; frame < 70; frame++) {
        growing.fontSize++;
        Draw();
        ASSERT_TRUE(pixels == before) << "size " << growing.fontSize;
    }
    EXPECT_GE(renderer.Glyphs().Generation(), generation + 2);
}
