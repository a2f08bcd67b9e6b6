#include "engine/drawing/Renderer.hpp"

#include "engine/ui/RectMask.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <cmath>

namespace {

const Color RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1}, BLACK{0, 0, 0, 1};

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

TEST_F(RendererTest, CopiesThroughAMaterial) {
    const RenderTarget from(4, 4), to(8, 8);
    const auto shader = std::make_shared<Shader>(R"(
#pass
#ifdef VERTEX
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
uniform vec4 _ScreenSize;
void main() { gl_Position = vec4(position / _ScreenSize.xy * 2.0 - 1.0, 0.0, 1.0); }
#else
uniform vec4 _Tint;
out vec4 result;
void main() {
#ifdef INVERTED
    result = vec4(1.0 - _Tint.rgb, 1.0);
#else
    result = _Tint;
#endif
}
#endif)");
    Material material{.shader = shader, .keywords = {}, .values = {{"_Tint", {1, 0, 0, 1}}}, .textures = {}};
    renderer.Copy(*from.Picture(), to, material);
    ExpectColor(Pixel(to.ReadPixels(), 8, 7, 7), RED);
    material.keywords = {"INVERTED"};
    renderer.Copy(*from.Picture(), to, material);
    ExpectColor(Pixel(to.ReadPixels(), 8, 7, 7), {0, 1, 1});
}

TEST_F(RendererTest, TextIsAsWideAsItWasMeasured) {
    Text& text = canvas->GetGameObject().AddChild("text").Add<Text>();
    text.GetTransform().sizeDelta = {90, 40};
    text.text = "HHHH";
    text.fontSize = 20;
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
