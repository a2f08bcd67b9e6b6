#include "shell/widgets/FillingShadow.hpp"
#include "shell/widgets/GradationMesh.hpp"
#include "shell/widgets/ImageMask.hpp"
#include "shell/widgets/SurroundDrawOutline.hpp"
#include "shell/widgets/quiva/GradationMesh.hpp"
#include "support/engine/PictureTest.hpp"

using Korvane::Utility::UI::FillingShadow;
using Korvane::Utility::UI::SurroundDrawOutline;

namespace {

const Gradient RED_GREEN_BLUE{.colorKeys = {{RED, 0}, {GREEN, 0.5f}, {BLUE, 1}}, .alphaKeys = {}};

Content WithAtlas() {
    Content content(CONTENT_FOLDER);
    content.Add("sprites/in an atlas.json", R"({"uv": {"min": [0.5, 0], "size": [0.25, 1]}})");
    return content;
}

class DrawingEffectsTest : public PictureTest {
protected:
    DrawingEffectsTest() : PictureTest(WithAtlas()) { image.GetTransform().pivot = {0.5f, 0.5f}; }

    const std::vector<Vertex>& Drawn() {
        image.MakeMesh(mesh);
        return mesh.vertices;
    }

    /// How far the copies of the image lie from it, from back to front.
    std::vector<Vector2> Copies() {
        std::vector<Vector2> ways;
        const Vector2 corner = image.GetTransform().LocalRect().min;
        for (std::size_t i = 0; i < Drawn().size(); i += Mesh::QUAD)
            ways.push_back(mesh.vertices[i].position - corner);
        return ways;
    }

    Image& image = AddImage(canvas->GetGameObject(), {{50, 50}, {40, 100}}, {1, 1, 1, 0.5f});
    GameObject& object = image.GetGameObject();
    Mesh mesh;
};

}

TEST_F(DrawingEffectsTest, GradationShowsEachKeyOnAPlainImage) {
    auto& gradation = object.Add<GradationMesh>();
    gradation.gradationType = GradationType::Vertical;
    gradation.verticalGradient = RED_GREEN_BLUE;
    ASSERT_EQ(Drawn().size(), 2 * Mesh::QUAD);
    for (const Vertex& vertex : mesh.vertices) {
        ExpectColor(vertex.color, vertex.position.y < 0 ? RED : vertex.position.y > 0 ? BLUE : GREEN);
        EXPECT_FLOAT_EQ(vertex.uv.y, vertex.position.y / 100 + 0.5f);
    }
    gradation.gradationType = GradationType::Horizontal;
    gradation.horizontalGradient = {.colorKeys = {{RED, 0.25f}}, .alphaKeys = {}};
    EXPECT_EQ(Drawn()[1].position, (Vector2{-20, 50}));
    EXPECT_EQ(Drawn()[2].position, (Vector2{-10, 50}));
    gradation.SetEnabled(false);
    EXPECT_EQ(Drawn().size(), Mesh::QUAD);
}

TEST_F(DrawingEffectsTest, GradationColoursCornersOfTheWholeOrOfEachQuad) {
    auto& gradation = object.Add<GradationMesh>();
    gradation.bottomLeftColor = gradation.topLeftColor = RED;
    gradation.bottomRightColor = gradation.topRightColor = BLUE;
    image.fillAmount = 0.5f;
    ExpectColor(Drawn()[0].color, RED);
    ExpectColor(Drawn()[2].color, {0.5f, 0, 0.5f});
    gradation.gradationType = GradationType::Sprite;
    ExpectColor(Drawn()[0].color, RED);
    ExpectColor(Drawn()[2].color, BLUE);
}

TEST_F(DrawingEffectsTest, GradientTintsAlongOneAxis) {
    auto& gradation = object.Add<QUIVA::GradationMesh>();
    gradation.GradientType = QUIVA::GradationType::Vertical;
    gradation.EffectGradient = RED_GREEN_BLUE;
    ExpectColor(Drawn()[0].color, RED);
    ExpectColor(Drawn()[1].color, BLUE);
    EXPECT_EQ(Drawn()[1].color.a, 0.5f);
    gradation.Offset = 0.25f;
    ExpectColor(Drawn()[0].color, RED);
    ExpectColor(Drawn()[1].color, {0, 0.5f, 0.5f});
    image.GetTransform().sizeDelta = {};
    ExpectColor(Drawn()[1].color, RED);
}

TEST_F(DrawingEffectsTest, ShadowFillsTheWayToTheGraphic) {
    auto& shadow = object.Add<FillingShadow>();
    shadow.effectColor = {0, 0, 1, 0.8f};
    shadow.effectDistance = {4, -2};
    EXPECT_EQ(Copies(), (std::vector<Vector2>{{0, 0}, {1, -0.5f}, {2, -1}, {3, -1.5f}, {4, -2}, {0, 0}}));
    EXPECT_FLOAT_EQ(mesh.vertices[0].color.a, 0.4f) << "as faint as the graphic";
    EXPECT_EQ(mesh.vertices.back().color, image.color);
    shadow.m_AlphaGradation = true;
    EXPECT_EQ(Copies().size(), 5u);
    EXPECT_FLOAT_EQ(mesh.vertices[2 * Mesh::QUAD].color.a, 0.2f);
    shadow.m_EffectResolution = 0.4f;
    EXPECT_EQ(Copies().size(), 1u);
}

TEST_F(DrawingEffectsTest, OutlineGoesAllAround) {
    auto& outline = object.Add<SurroundDrawOutline>();
    outline.effectDistance = {2, 1};
    EXPECT_EQ(Copies(), (std::vector<Vector2>{{-2, 2},
                                              {-1, 2},
                                              {0, 2},
                                              {1, 2},
                                              {2, 2},
                                              {-2, -1},
                                              {2, -1},
                                              {-2, 0},
                                              {2, 0},
                                              {-2, 1},
                                              {2, 1},
                                              {-2, -2},
                                              {-1, -2},
                                              {0, -2},
                                              {1, -2},
                                              {2, -2},
                                              {0, 0}}));
    outline.effectDistance = {-3, 0.2f};
    outline.Awake();
    EXPECT_EQ(outline.effectDistance, (Vector2{0, 0.5f}));
}

/// The mask spans what the image shows of an atlas, not the whole of it.
TEST_F(DrawingEffectsTest, MaskSpansTheSprite) {
    const std::vector<std::uint8_t> rightHalf{255, 255, 255, 0, 255, 255, 255, 255};
    const auto mask = std::make_shared<Texture>(2, 1, Texture::Format::Color, rightHalf);
    image.color = RED;
    image.GetTransform().anchoredPosition = Vector2{50, 50};
    image.GetTransform().sizeDelta = {80, 80};
    auto& imageMask = object.Add<ImageMask>();
    for (const char* const sprite : {"", "in an atlas"}) {
        SCOPED_TRACE(sprite);
        image.sprite = sprite;
        imageMask.SetMaskTexture(mask);
        Draw();
        ExpectColor(At(20, 50), BLACK);
        ExpectColor(At(80, 50), RED);
    }
    imageMask.SetMaskTexture(nullptr);
    Draw();
    ExpectColor(At(20, 50), RED);
}
