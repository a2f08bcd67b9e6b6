/*
 * Lets an image make its mesh and checks the result by asking which texture coordinate lies at a
 * given point, so most tests do not depend on how the triangles are cut. Drawn refills the
 * fixture's one mesh, UvAt searches its triangles and ExpectUv compares the answer. Points are
 * relative to the pivot: the 100 x 100 image reaches from -50 to 50 on both axes unless a test
 * moves the pivot or changes the size.
 */
#include "engine/ui/Mesh.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <cmath>

namespace {

// The borders of the window are a quarter of its size on each side: 10 of 40 and 5 of 20. The icon
// uses the right half of its texture, and its 2 pixels per unit halve its native size.
Content Sprites() {
    Content content;
    content.Add("sprites/window.json",
                R"({"size": [40, 20], "border": {"left": 10, "right": 10, "top": 5, "bottom": 5}})");
    content.Add("sprites/icon.json",
                R"({"size": [40, 20], "pixelsPerUnit": 2, "uv": {"min": [0.5, 0], "size": [0.5, 1]}})");
    return content;
}

/// What a point of the mesh shows of the texture; nothing outside of all triangles.
std::optional<Vector2> UvAt(const Mesh& mesh, Vector2 point) {
    const auto cross = [](Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; };
    for (std::size_t i = 0; i + 2 < mesh.vertices.size(); i += 3) {
        const Vertex &a = mesh.vertices[i], &b = mesh.vertices[i + 1], &c = mesh.vertices[i + 2];
        // The two shares are ratios of signed areas, so triangles of either winding work. Points
        // on an edge count as inside. A triangle without area is skipped by the condition below,
        // whatever the divisions gave.
        const float area = cross(b.position - a.position, c.position - a.position);
        const float toB = cross(point - a.position, c.position - a.position) / area;
        const float toC = cross(b.position - a.position, point - a.position) / area;
        if (area != 0 && toB >= 0 && toC >= 0 && toB + toC <= 1)
            return a.uv + (b.uv - a.uv) * toB + (c.uv - a.uv) * toC;
    }
    return std::nullopt;
}

class ImageTest : public testing::Test {
protected:
    ImageTest() { image.GetTransform().sizeDelta = {100, 100}; }

    const Mesh& Drawn() {
        // The mesh is replaced, not added to, so a test may read the member after this call and
        // see the latest drawing.
        image.MakeMesh(mesh);
        return mesh;
    }

    void ExpectUv(Vector2 point, Vector2 uv) {
        const auto found = UvAt(Drawn(), point);
        // Ends this helper before the empty optional is read; the calling test goes on.
        ASSERT_TRUE(found) << point.x << ", " << point.y;
        EXPECT_NEAR(found->x, uv.x, 1e-4) << point.x << ", " << point.y;
        EXPECT_NEAR(found->y, uv.y, 1e-4) << point.x << ", " << point.y;
    }

    TestEngine engine{{}, Sprites()};
    Image& image = engine.AddObject("image").Add<Image>();
    Mesh mesh;
};

TEST_F(ImageTest, QuadGoesFromTheBottomLeftRoundToTheRight) {
    image.GetTransform().pivot = {0, 0};
    const Vector2 corners[] = {{0, 0}, {0, 100}, {100, 100}, {100, 100}, {100, 0}, {0, 0}};
    ASSERT_EQ(Drawn().vertices.size(), std::size(corners));
    for (std::size_t i = 0; i < std::size(corners); i++)
        EXPECT_EQ(mesh.vertices[i].position, corners[i]) << i;
}

TEST_F(ImageTest, SlicedKeepsItsBorder) {
    image.sprite = "window";
    image.type = ImageType::Sliced;
    // Halfway into the left border of 10 units and the bottom border of 5, so half of 0.25 on both
    // axes. The borders keep their width while the middle stretches.
    ExpectUv({-45, -47.5f}, {0.125f, 0.125f});
    ExpectUv({0, 0}, {0.5f, 0.5f});
    ExpectUv({45, 0}, {0.875f, 0.5f});
    EXPECT_EQ(mesh.vertices.size(), 9u * 6);

    image.fillCenter = false;
    EXPECT_FALSE(UvAt(Drawn(), {0, 0}));
    EXPECT_EQ(mesh.vertices.size(), 8u * 6);

    image.GetTransform().sizeDelta = {10, 100}; // half of what its borders need
    // Borders of 10 + 10 are squeezed to 5 + 5, so the left one covers -5 to 0 and its middle is
    // at -2.5.
    ExpectUv({-2.5f, 0}, {0.125f, 0.5f});
}

TEST_F(ImageTest, TiledRepeatsItsMiddleFromTheBottomLeft) {
    image.sprite = "window";
    image.type = ImageType::Tiled;
    // The middle part is 20 x 10 units and starts at (-40, -45). Five units in is a quarter of a
    // tile: 0.25 + 0.25 * 0.5 = 0.375. The next point is one tile further on both axes and shows
    // the same spot. The third lies in the left border, a tenth of its way: 0.025.
    ExpectUv({-35, -40}, {0.375f, 0.5f});
    ExpectUv({-15, -30}, {0.375f, 0.5f});
    ExpectUv({-49, -40}, {0.025f, 0.5f});

    // Uncapped, this would be 500,000 by 1,000,000 tiles.
    image.GetTransform().sizeDelta = {1e7, 1e7};
    EXPECT_LT(Drawn().vertices.size(), 200'000u) << "a mistake in a size must not use up the memory";
}

TEST_F(ImageTest, SpriteOfAnAtlasKeepsItsShape) {
    image.sprite = "icon";
    image.preserveAspect = true;
    // A 2:1 shape in a square of 100 is 100 x 50 and ends at y = 25. A quarter of the way across
    // is 0.5 + 0.25 * 0.5 = 0.625.
    EXPECT_FALSE(UvAt(Drawn(), {0, 30}));
    ExpectUv({-25, 0}, {0.625f, 0.5f});
    image.SetNativeSize();
    EXPECT_EQ(image.GetTransform().Size(), (Vector2{20, 10}));
}

TEST_F(ImageTest, WithoutItsSpriteItIsAPlainColour) {
    image.sprite = "../window";
    EXPECT_EQ(Drawn().vertices.size(), 6u);
    // The second drawing has to find the sprite missing again without another log entry.
    image.MakeMesh(mesh);
    EXPECT_EQ(engine.Log().size(), 1u) << "told once, not in every frame";
}

TEST_F(ImageTest, PartOfIt) {
    struct Case {
        FillMethod method;
        TextAnchor origin;
        bool clockwise;
        float amount;
        Vector2 lastSeen, firstHidden;
    };
    const Case cases[] = {
        {FillMethod::Horizontal, TextAnchor::MiddleLeft, true, 0.7f, {19, 0}, {21, 0}},
        {FillMethod::Horizontal, TextAnchor::MiddleRight, true, 0.7f, {-19, 0}, {-21, 0}},
        {FillMethod::Vertical, TextAnchor::LowerCenter, true, 0.7f, {0, 19}, {0, 21}},
        {FillMethod::Vertical, TextAnchor::UpperCenter, true, 0.7f, {0, -19}, {0, -21}},
        {FillMethod::Radial360, TextAnchor::UpperCenter, true, 0.25f, {40, 1}, {40, -1}},
        {FillMethod::Radial360, TextAnchor::UpperCenter, false, 0.25f, {-40, 1}, {-40, -1}},
        {FillMethod::Radial360, TextAnchor::MiddleLeft, true, 0.625f, {42, -40}, {38, -40}},
        {FillMethod::Radial180, TextAnchor::LowerCenter, true, 0.5f, {-1, 40}, {1, 40}},
        {FillMethod::Radial180, TextAnchor::MiddleRight, false, 0.75f, {0, -24}, {0, -26}},
        {FillMethod::Radial90, TextAnchor::LowerLeft, true, 0.5f, {38, 40}, {42, 40}},
        {FillMethod::Radial90, TextAnchor::UpperRight, true, 0.5f, {-38, -40}, {-42, -40}},
    };
    // Each pair of points straddles the edge of the fill: 0.7 of 100 ends at 20, between 19 and
    // 21. Radial fills turn in proportion to the rectangle: three quarters of a half turn from the
    // right edge point at the lower left corner, so the edge crosses x = 0 at -25.
    for (const Case& test : cases) {
        SCOPED_TRACE(&test - cases);
        image.fillMethod = test.method;
        image.fillOrigin = test.origin;
        image.fillClockwise = test.clockwise;
        image.fillAmount = test.amount;
        // The visible part shows the same texture as the full image would there; a fill cuts, it
        // does not squeeze.
        ExpectUv(test.lastSeen, (test.lastSeen + Vector2{50, 50}) / 100);
        EXPECT_FALSE(UvAt(Drawn(), test.firstHidden));
        image.fillAmount = 1;
        EXPECT_TRUE(UvAt(Drawn(), test.firstHidden));
        image.fillAmount = 0;
        EXPECT_TRUE(Drawn().vertices.empty());
    }
}

TEST_F(ImageTest, EffectsBesideItChangeWhatIsDrawn) {
    class Mirror : public Component, public MeshEffect {
        void ModifyMesh(Mesh& mesh) override {
            for (Vertex& vertex : mesh.vertices)
                vertex.position.x *= -1;
        }
    };
    auto& mirror = image.GetGameObject().Add<Mirror>();
    // The first vertex is at the bottom left, x = -50, until the effect on the same object flips
    // the finished mesh. Once disabled, the effect is passed over.
    EXPECT_EQ(Drawn().vertices.front().position.x, 50);
    mirror.SetEnabled(false);
    EXPECT_EQ(Drawn().vertices.front().position.x, -50);
}

}
