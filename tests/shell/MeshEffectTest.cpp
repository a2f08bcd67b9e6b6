#include "GameTypes.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/ui/Toolkit.hpp"
#include "shell/chrome/RuleFade.hpp"
#include "shell/widgets/FillingShadow.hpp"
#include "shell/widgets/GradationMesh.hpp"
#include "shell/widgets/GradationTint.hpp"
#include "shell/widgets/ImageMask.hpp"
#include "shell/widgets/SurroundDrawOutline.hpp"
#include "shell/widgets/UIMaterial.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <array>

namespace {

const Color RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1}, WHITE;
constexpr std::size_t QUAD = 6;

/// A PNG file of two pixels, of which the left one is clear and the right one opaque.
std::string ClearToOpaque() {
    constexpr unsigned char BYTES[] = {0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0x00, 0x00, 0x00, 0x0d, 0x49,
                                       0x48, 0x44, 0x52, 0x00, 0x00, 0x00, 0x02, 0x00, 0x00, 0x00, 0x01, 0x08, 0x06,
                                       0x00, 0x00, 0x00, 0xf4, 0x22, 0x7f, 0x8a, 0x00, 0x00, 0x00, 0x10, 0x49, 0x44,
                                       0x41, 0x54, 0x78, 0xda, 0x63, 0xf8, 0xff, 0xff, 0x3f, 0x03, 0x10, 0xff, 0x07,
                                       0x00, 0x1e, 0xea, 0x06, 0xfa, 0xd1, 0x2a, 0xca, 0xe5, 0x00, 0x00, 0x00, 0x00,
                                       0x49, 0x45, 0x4e, 0x44, 0xae, 0x42, 0x60, 0x82};
    return std::string(std::begin(BYTES), std::end(BYTES));
}

Content Sprites() {
    Content content(CONTENT_FOLDER);
    content.Add("pictures/rule.png", ClearToOpaque());
    content.Add("sprites/frame.json",
                R"({"size": [30, 30], "border": {"left": 10, "right": 10, "top": 10, "bottom": 10}})");
    content.Add("sprites/corner.json", R"({"size": [30, 30], "uv": {"min": [0.5, 0.5], "size": [0.5, 0.5]}})");
    return content;
}

/// An image from -50 to 50 on both axes.
class MeshEffectTest : public testing::Test {
protected:
    MeshEffectTest() { image.GetTransform().sizeDelta = {100, 100}; }

    template <class T>
    T& Add() {
        return image.GetGameObject().Add<T>();
    }
    const std::vector<Vertex>& Draw() {
        image.MakeMesh(mesh);
        return mesh.vertices;
    }
    Color ColorAt(Vector2 place) {
        for (const Vertex& vertex : Draw())
            if (vertex.position == place)
                return vertex.color;
        ADD_FAILURE() << "no vertex at " << place.x << ", " << place.y;
        return {};
    }

    /// Of the screen, beside the middle of the image.
    std::array<int, 3> DrawnAt(int x) {
        if (!canvas) {
            canvas = &engine.AddObject("canvas");
            canvas->Add<Canvas>();
            image.GetGameObject().SetParent(*canvas);
        }
        engine.Run(1);
        Renderer& renderer = engine.GetApplication().GetRenderer();
        renderer.Draw();
        const std::vector<std::uint8_t> pixels = renderer.Picture().ReadPixels();
        const auto* const pixel = &pixels[static_cast<std::size_t>(640 * 720 + 360 + x) * 4];
        return {pixel[0], pixel[1], pixel[2]};
    }

    TestEngine engine{GameTypes(), Sprites()};
    Ref<GameObject> canvas;
    Image& image = engine.AddObject("image").Add<Image>();
    Mesh mesh;
};

}

TEST_F(MeshEffectTest, GradientCutsAnImageAtItsKeys) {
    auto& effect = Add<GradationMesh>();
    effect.gradationType = GradationType::Vertical;
    effect.verticalGradient.keys = {{0, RED}, {0.5f, GREEN}, {1, BLUE}};
    EXPECT_EQ(Draw().size(), 2 * QUAD);
    EXPECT_EQ(ColorAt({-50, -50}), RED);
    EXPECT_EQ(ColorAt({50, 0}), GREEN);
    EXPECT_EQ(ColorAt({50, 50}), BLUE);
    effect.SetEnabled(false);
    EXPECT_EQ(Draw().size(), QUAD);
    EXPECT_EQ(ColorAt({50, 50}), WHITE);
}

TEST_F(MeshEffectTest, GradientKeepsTheHoleOfAFrame) {
    image.sprite = "frame";
    image.type = ImageType::Sliced;
    auto& effect = Add<GradationMesh>();
    effect.gradationType = GradationType::Horizontal;
    effect.horizontalGradient.keys = {{0, RED}, {0.5f, GREEN}, {1, BLUE}};
    EXPECT_EQ(Draw().size(), 12 * QUAD) << "three rows, and four columns with the cut in the middle";
    image.fillCenter = false;
    EXPECT_EQ(Draw().size(), 10 * QUAD);
}

TEST_F(MeshEffectTest, CornerColoursMixOverTheWholeOrEachGlyph) {
    auto& effect = Add<GradationMesh>();
    effect.topLeftColor = RED;
    effect.bottomRightColor = BLUE;
    for (const GradationType type : {GradationType::Rect, GradationType::Sprite}) {
        effect.gradationType = type;
        EXPECT_EQ(ColorAt({-50, 50}), RED);
        EXPECT_EQ(ColorAt({50, -50}), BLUE);
        EXPECT_EQ(ColorAt({50, 50}), WHITE);
    }
}

TEST_F(MeshEffectTest, TintMultipliesTheGraphicsOwnColour) {
    image.color = {1, 0.5f, 1, 1};
    auto& tint = Add<QUIVA::GradationMesh>();
    tint.GradientType = QUIVA::GradationMesh::GradationType::Vertical;
    tint.EffectGradient.keys = {{0, {1, 1, 1, 1}}, {1, {0, 1, 0, 0.5f}}};
    EXPECT_EQ(ColorAt({50, -50}), (Color{1, 0.5f, 1, 1}));
    EXPECT_EQ(ColorAt({50, 50}), (Color{0, 0.5f, 0, 0.5f}));
    tint.Offset = 0.5f;
    EXPECT_EQ(ColorAt({50, 50}), (Color{0.5f, 0.5f, 0.5f, 0.75f}));
}

TEST_F(MeshEffectTest, ShadowFillsTheWayToItsEnd) {
    auto& shadow = Add<FillingShadow>();
    shadow.effectDistance = {4, -2};
    shadow.effectColor = {0, 0, 0, 0.5f};
    ASSERT_EQ(Draw().size(), 6 * QUAD);
    const Vector2 layers[] = {{0, 0}, {1, -0.5f}, {2, -1}, {3, -1.5f}, {4, -2}};
    for (std::size_t i = 0; i < std::size(layers); i++) {
        EXPECT_EQ(mesh.vertices[i * QUAD].position, (Vector2{-50, -50} + layers[i])) << i;
        EXPECT_FLOAT_EQ(mesh.vertices[i * QUAD].color.a, 0.5f) << i;
    }
    EXPECT_EQ(mesh.vertices[5 * QUAD].color, WHITE) << "the graphic itself lies on top";
    shadow.alphaGradation = true;
    ASSERT_EQ(Draw().size(), 5 * QUAD);
    EXPECT_FLOAT_EQ(mesh.vertices[2 * QUAD].color.a, 0.25f);
}

TEST_F(MeshEffectTest, OutlineStandsInARing) {
    auto& outline = Add<SurroundDrawOutline>();
    outline.effectDistance = {2, 1};
    ASSERT_EQ(Draw().size(), 17 * QUAD);
    for (std::size_t i = 0; i < 16; i++) {
        const Vector2 moved = mesh.vertices[i * QUAD].position - Vector2{-50, -50};
        EXPECT_EQ(std::max(std::abs(moved.x), std::abs(moved.y)), 2) << i;
    }
    EXPECT_EQ(mesh.vertices[16 * QUAD].position, (Vector2{-50, -50}));
}

TEST_F(MeshEffectTest, GreyMaterialTakesTheColoursAway) {
    image.color = RED;
    image.material = Add<UIMaterial>().Grayscale();
    const auto [red, green, blue] = DrawnAt(0);
    EXPECT_NEAR(red, 76, 1);
    EXPECT_NEAR(green, 76, 1);
    EXPECT_NEAR(blue, 76, 1);
}

TEST_F(MeshEffectTest, RulePictureSaysWhatComesIntoSightFirst) {
    Add<RuleTransition>().ruleTexture = "rule.png";
    auto& fade = Add<RuleFade>();
    struct Case {
        float strength;
        int left, right;
    };
    for (const auto& [strength, left, right] : {Case{0, 0, 0}, Case{0.5f, 255, 0}, Case{1, 255, 255}}) {
        fade.SetFadeStrengh(strength);
        EXPECT_EQ(DrawnAt(-30)[0], left) << strength;
        EXPECT_EQ(DrawnAt(+30)[0], right) << strength;
    }
}

TEST_F(MeshEffectTest, MaskSpansTheSprite) {
    const auto leftHalf =
        std::make_shared<const Texture>(2, 1, std::vector<std::uint8_t>{255, 255, 255, 255, 255, 255, 255, 0});
    Add<ImageMask>().SetMaskTexture(leftHalf);
    image.sprite = "corner"; // as screens set it, after they are made
    EXPECT_EQ(DrawnAt(-30)[0], 255);
    EXPECT_EQ(DrawnAt(+30)[0], 0);
}

/// Recoloured or cut, every part of an image still shows the same part of its texture.
TEST_F(MeshEffectTest, GradientLeavesThePictureAsItWas) {
    struct Sum {
        float area = 0;
        Vector2 uv;
    };
    const auto sumUp = [this] {
        Sum sum;
        for (std::size_t i = 0; i < Draw().size(); i += QUAD) {
            const Vertex &low = mesh.vertices[i], &high = mesh.vertices[i + 2];
            const Vector2 size = high.position - low.position;
            sum.area += size.x * size.y;
            sum.uv += (low.uv + high.uv) * 0.5f * (size.x * size.y);
        }
        return sum;
    };
    auto& effect = Add<GradationMesh>();
    effect.verticalGradient.keys = effect.horizontalGradient.keys = {{0, RED}, {0.05f, GREEN}, {0.6f, BLUE}};
    for (const char* const sprite : {"frame", "corner"})
        for (const ImageType type : {ImageType::Simple, ImageType::Sliced, ImageType::Tiled})
            for (const bool fillsCenter : {true, false}) {
                SCOPED_TRACE(std::string(sprite) + " " + std::to_string(int(type)) + (fillsCenter ? "" : " hollow"));
                image.sprite = sprite;
                image.type = type;
                image.fillCenter = fillsCenter;
                effect.SetEnabled(false);
                const Sum plain = sumUp();
                effect.SetEnabled(true);
                for (const GradationType along : {GradationType::Vertical, GradationType::Horizontal}) {
                    effect.gradationType = along;
                    const Sum recoloured = sumUp();
                    EXPECT_NEAR(recoloured.area, plain.area, 1);
                    EXPECT_NEAR(recoloured.uv.x, plain.uv.x, 1);
                    EXPECT_NEAR(recoloured.uv.y, plain.uv.y, 1);
                }
            }
}
