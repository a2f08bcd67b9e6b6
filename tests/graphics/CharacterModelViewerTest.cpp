#include "scenes/characters/CharacterModelViewer.hpp"

#include "engine/drawing/MeshRenderer.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/TestGame.hpp"

#include <gtest/gtest.h>

namespace {

struct Viewer : TestGame {
    CharacterModelViewer* viewer;

    Viewer() {
        LoadWrittenTables(*DataBaseRoot::Instance()->MasterData);
        viewer = &GoTo<CharacterModelViewer>(CharacterModelViewer::TAG);
    }

    Vector3 Camera() const { return viewer->motionCamera->GetTransform().Position(); }
    /// Where the model looks.
    Vector3 Front() const {
        return viewer->uiCharacter->LoadingCharacter()->GetTransform().Rotation().Rotate({0, 0, 1});
    }
    void Drag(float x) {
        viewer->context->SetLocalPosition({x, 0, 0});
        Run(1);
    }
};

void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_LT((a - b).Length(), 0.01f) << a.x << " " << a.y << " " << a.z;
}

TEST(CharacterModelViewer, TurnsTheModelOnceIn480Points) {
    Viewer game;
    ExpectNear(game.Front(), {0, 0, -1}); // to the camera
    game.Drag(120);
    const Vector3 quarter = game.Front();
    EXPECT_NEAR(std::abs(quarter.x), 1, 0.01f);
    game.Drag(240);
    ExpectNear(game.Front(), {0, 0, 1});
    game.Drag(-120);
    ExpectNear(game.Front(), quarter * -1);
    game.Drag(480);
    ExpectNear(game.Front(), {0, 0, -1});
    EXPECT_EQ(game.Log(), std::vector<std::string>());
}

TEST(CharacterModelViewer, ZoomsInAndExactlyBack) {
    Viewer game;
    const Vector3 whole = game.Camera();
    EXPECT_GT(whole.z, game.viewer->maxCameraSize);
    EXPECT_LT(whole.z, game.viewer->minCameraSize);
    game.viewer->scaleBtns[0]->onClick();
    game.RunSeconds(0.3);
    EXPECT_GT(game.Camera().z, whole.z + 1.75f);
    EXPECT_GT(game.Camera().y, whole.y);
    EXPECT_FALSE(game.viewer->scaleBtns[0]->GetGameObject().Active());
    game.viewer->scaleBtns[1]->onClick();
    game.RunSeconds(0.3);
    EXPECT_EQ(game.Camera(), whole);
}

/// The next character takes the place of the one before.
TEST(CharacterModelViewer, ShowsWhoWasAskedFor) {
    Viewer game;
    game.viewer->Setting(2);
    game.viewer->BeforeLoad({});
    EXPECT_EQ(game.Log(), std::vector<std::string>());
    const auto isShown = [&game](const std::string& mesh) {
        return std::ranges::any_of(game.viewer->team->GetInChildren<MeshRenderer>(),
                                   [&mesh](const MeshRenderer* renderer) { return renderer->mesh == mesh; });
    };
    EXPECT_TRUE(game.RunUntil([&] { return isShown("chr_0002_bran/body"); }));
    EXPECT_FALSE(isShown("chr_0001_aki/body"));
}

/// What was asked for before may still be on its way.
TEST(CharacterModelViewer, ShowsTheStageThatWasAskedForLast) {
    Viewer game;
    GeneralStage& stage = *game.viewer->stage;
    for (const char* const name : {"st_night", "st_arena"}) {
        stage.Dispose();
        stage.CreateBgByDemo3D(name, false, {});
    }
    EXPECT_TRUE(game.RunUntil([&] { return stage.stageName() == "st_arena"; }));
}

}
