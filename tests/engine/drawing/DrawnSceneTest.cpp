#include "engine/drawing/DrawnScene.hpp"

#include "engine/core/Objects.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Texture.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <functional>
#include <string>

namespace {

/// A small square whose colour stands for a letter.
class Letter : public Graphic {
public:
    char letter = 'x';
    std::function<void()> destroyed = [] {};

    void OnDestroy() override { destroyed(); }

private:
    void FillMesh(Mesh& mesh) const override {
        mesh.AddQuad({{0, 0}, {1, 1}}, {}, {static_cast<float>(letter) / 128, 0, 0});
    }
};

class DrawnSceneTest : public testing::Test {
protected:
    static TypeTable Types() {
        TypeTable types;
        types.Add<Letter>();
        return types;
    }
    static Content Files() {
        Content content;
        content.Add("scenes/Added.json", R"({"component": "Letter"})");
        return content;
    }

    Letter& Add(GameObject& parent, char letter) {
        Letter& added = parent.AddChild({letter}).Add<Letter>();
        added.letter = letter;
        return added;
    }

    void Collect() { drawn.Collect(scenes, white, {}, engine.GetApplication().GetDevice().screen.size); }

    /// The letters that are drawn now, from back to front.
    std::string Seen() {
        Collect();
        std::string letters;
        for (const DrawnScene::Shown& shown : drawn.all)
            letters += static_cast<char>(drawn.vertices[shown.picture.firstVertex].color.r * 128);
        return letters;
    }

    TestEngine engine{Types(), Files()};
    Scenes& scenes = engine.GetApplication().GetScenes();
    const Texture white{1, 1};
    DrawnScene drawn; // one for all pictures: it knows what was there before
};

}

TEST_F(DrawnSceneTest, FollowsTheTrees) {
    GameObject &first = engine.AddObject("first"), &second = engine.AddObject("second");
    Letter &a = Add(first, 'a'), &b = Add(first, 'b');
    EXPECT_EQ(Seen(), "ab");
    second.Add<Letter>().letter = 'c';
    EXPECT_EQ(Seen(), "abc");
    b.GetGameObject().SetSiblingIndex(0);
    EXPECT_EQ(Seen(), "bac");
    a.GetGameObject().SetParent(second);
    EXPECT_EQ(Seen(), "bca");
    second.SetActive(false);
    EXPECT_EQ(Seen(), "b");
    second.SetActive(true);
    EXPECT_EQ(Seen(), "bca");
    b.GetGameObject().Add<CanvasGroup>().alpha = 0;
    EXPECT_EQ(Seen(), "ca");

    scenes.Load("Added");
    engine.Run(1);
    EXPECT_EQ(Seen(), "cax");
    a.GetGameObject().SetParent(scenes.Find("Added")->Root());
    EXPECT_EQ(Seen(), "cxa");
    scenes.Unload("Added");
    engine.Run(1);
    EXPECT_EQ(Seen(), "c");
    engine.GetApplication().GetObjects().DestroyImmediate(second);
    EXPECT_EQ(Seen(), "");
}

TEST_F(DrawnSceneTest, ForgetsWhatWasDrawnWhileItWasDestroyed) {
    Letter& dying = Add(engine.AddObject("parent"), 'a');
    std::string last;
    dying.destroyed = [&] { last = Seen(); };
    engine.GetApplication().GetObjects().Destroy(dying);
    engine.GetApplication().GetObjects().EndDoomed();
    EXPECT_EQ(last, "a");
    EXPECT_EQ(Seen(), "");
}

TEST_F(DrawnSceneTest, HoldsNoTexture) {
    RawImage& image = engine.AddObject("image").Add<RawImage>();
    image.texture = std::make_shared<Texture>(1, 1);
    image.GetTransform().sizeDelta = {10, 10};
    Collect();
    EXPECT_EQ(drawn.all.size(), 1U);
    EXPECT_EQ(image.texture.use_count(), 1);
}
