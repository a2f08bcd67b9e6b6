#include "engine/loading/Scenes.hpp"
#include "support/client/TestGame.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

namespace {

/// A silent typo in a scene file costs an hour.
TEST(Content, EverySceneLoadsWithoutAComplaint) {
    TestGame engine;
    for (const auto& file : std::filesystem::directory_iterator(std::filesystem::path(CONTENT_FOLDER) / "scenes")) {
        const std::string name = file.path().stem().string();
        if (!engine.GetApplication().GetScenes().Find(name))
            engine.GetApplication().GetScenes().Load(name);
        engine.Run(2);
        EXPECT_TRUE(engine.GetApplication().GetScenes().Find(name));
    }
    EXPECT_EQ(engine.Log(), std::vector<std::string>{});
}

}
