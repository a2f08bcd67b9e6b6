#include "engine/core/GameObject.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

/// Squares of one colour that look towards a camera at the origin, which looks forwards.
class SpaceTest : public testing::Test {
protected:
    enum Shown { NOTHING, RED, GREEN, BLUE };

    SpaceTest() {
        engine.GetApplication().GetDevice().screen.size = {100, 100};
        renderer.resolution = {100, 100};
        renderer.makeMesh = [](const std::string&) { return nullptr; };
        camera.fieldOfView = 90;
        camera.cullingMask = 1;
    }

    /// The upper edge follows the second bone, if there are any.
    MeshRenderer& AddSquare(Shown color, Vector3 place, float half, const char* material = "stage",
                            std::vector<Bone> bones = {}) {
        SpaceMesh::Parts parts{
            .vertices = {}, .indices = {0, 1, 2, 0, 2, 3}, .sectionEnds = {}, .bones = std::move(bones)};
        for (const Vector3 corner : {Vector3{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}}) {
            const auto follows = static_cast<std::uint8_t>(!parts.bones.empty() && corner.y > 0);
            const std::uint8_t alpha = std::string(material) == "shadow" ? 255 : 0; // covers, or takes no light
            std::array<std::uint8_t, 4> bytes{0, 0, 0, alpha};
            bytes[color - 1u] = 255;
            parts.vertices.push_back({.position = corner * half, .color = bytes, .skin = {follows, follows, 0, 0}});
        }
        GameObject& object = engine.AddObject("square");
        object.GetTransform().anchoredPosition = place;
        auto& square = object.Add<MeshRenderer>();
        square.SetMesh(std::make_shared<const SpaceMesh>(std::move(parts)));
        square.SetMaterials({renderer.Materials().Get(material).Get()});
        return square;
    }

    void Draw() {
        engine.Run(1);
        renderer.Draw();
        pixels = renderer.Picture().ReadPixels();
    }

    Shown At(int x, int y) const {
        for (std::size_t i = 0; i < 3; i++)
            if (pixels[static_cast<std::size_t>(y * 100 + x) * 4 + i] > 200)
                return static_cast<Shown>(i + 1);
        return NOTHING;
    }

    TestEngine engine{{}, Content(CONTENT_FOLDER)};
    Renderer& renderer = engine.GetApplication().GetRenderer();
    Camera& camera = engine.AddObject("camera").Add<Camera>();
    std::vector<std::uint8_t> pixels;
};

TEST_F(SpaceTest, NearThingsHideThoseBehindThemAndBlendedOnesLieOver) {
    AddSquare(RED, {0, 0, 2}, 1);
    MeshRenderer& far = AddSquare(GREEN, {1, 0, 4}, 3);
    MeshRenderer& thin = AddSquare(BLUE, {0, 1, 3}, 1.5f, "shadow");
    AddSquare(RED, {0, 0, -2}, 5); // behind the camera
    Draw();
    EXPECT_EQ(At(50, 50), RED);
    EXPECT_EQ(At(90, 50), GREEN);
    EXPECT_EQ(At(50, 80), BLUE) << "before the one, behind the other";
    EXPECT_EQ(At(10, 50), NOTHING);

    far.GetGameObject().layer = 3;
    Draw();
    EXPECT_EQ(At(90, 50), NOTHING);
    camera.cullingMask = 1 << 3;
    Draw();
    EXPECT_EQ(At(50, 50), GREEN);
    thin.GetGameObject().layer = 3;

    // Between two canvases of the same camera
    for (const int order : {0, 2}) {
        Canvas& canvas = engine.AddObject("canvas").Add<Canvas>();
        canvas.referenceResolution = {100, 100};
        canvas.camera = &camera;
        canvas.order = order;
        auto& image = canvas.GetGameObject().AddChild("image").Add<Image>();
        image.GetTransform().sizeDelta = {100, order == 0 ? 100.0f : 40.0f};
        image.GetTransform().anchoredPosition.y = order == 0 ? 0.0f : -30.0f;
        image.color = {1, 0, 0, 1};
    }
    thin.GetTransform().localScale = {3, 3, 1};
    thin.sortingOrder = 1;
    Draw();
    EXPECT_EQ(At(50, 60), BLUE);
    EXPECT_EQ(At(50, 30), RED);
}

TEST_F(SpaceTest, MeshesFollowTheirBonesToWhereTheCameraSaysTheyAre) {
    MeshRenderer& square = AddSquare(RED, {0, 0, 4}, 1, "toon", {{"hip", {}}, {"hip/head", {0, 1, 0}}});
    GameObject& hip = square.GetGameObject().AddChild("hip");
    GameObject& head = hip.AddChild("head");
    head.GetTransform().anchoredPosition = {0, 1, 0};
    Draw();
    EXPECT_EQ(At(50, 60), RED);
    EXPECT_EQ(At(50, 70), NOTHING);

    head.GetTransform().anchoredPosition.y = 3;
    camera.GetTransform().anchoredPosition = {-1, 1, 1};
    camera.GetTransform().localRotation = Quaternion::Euler({10, 25, 0});
    camera.GetTransform().localScale = {3, 3, 3};
    Draw();
    for (const float inside : {0.93f, 1.07f}) {
        const Vector3 place{inside, 3 * inside, 4};
        const float distance = camera.WorldToCamera().Point(place).z;
        const auto pixel = [&](Vector3 end) { // along the edge of the view from its lower left corner
            const Vector3 corner = camera.ViewportToWorld({0, 0, distance}),
                          edge = camera.ViewportToWorld(end) - corner;
            return static_cast<int>(Dot(place - corner, edge) / Dot(edge, edge) * 100);
        };
        EXPECT_EQ(At(pixel({1, 0, distance}), pixel({0, 1, distance})), inside < 1 ? RED : NOTHING);
    }
    EXPECT_TRUE(engine.Log().empty());
}

}
