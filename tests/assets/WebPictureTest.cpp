#include "assets/bundles/AssetBundleManager.hpp"
#include "assets/holders/WWWTextureHolder.hpp"
#include "standin/data/DataServer.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

TEST(WWWTextureHolder, BringsAPictureOnceAndGivesUpOnOneThatCannotBeHad) {
    StandIn::DataServer server;
    server.SetFile("picture", Content(CONTENT_FOLDER).Read("news/welcome.png"));
    TestEngine engine;
    engine.AddObject("downloads").Add<AssetBundleManager>();
    auto& holder = engine.AddObject("pictures").Add<WWWTextureHolder>();
    std::vector<Ref<RawImage>> images;
    std::vector<RoutineHandle> requests;
    for (const std::string name : {"picture", "picture", "lost"}) {
        images.push_back(&engine.AddObject(name).Add<RawImage>());
        requests.push_back(holder.StartCoroutine(holder.RequestSprite(server.Address() + name, images.back())));
    }
    for (const RoutineHandle& request : requests)
        ASSERT_TRUE(engine.RunUntil([&] { return !request->KeepWaiting(); }));
    EXPECT_TRUE(images[0]->Enabled() && images[0]->texture);
    EXPECT_EQ(images[0]->texture, images[1]->texture);
    EXPECT_FALSE(images[2]->Enabled());
    EXPECT_EQ(server.Requests("picture"), 1);
    EXPECT_EQ(server.Requests("lost"), 3);

    // Its screen is gone and comes again
    holder.DisposeAll(true);
    const RoutineHandle again = holder.StartCoroutine(holder.RequestSprite(server.Address() + "picture", images[2]));
    ASSERT_TRUE(engine.RunUntil([&] { return !again->KeepWaiting(); }));
    EXPECT_TRUE(images[2]->Enabled());
}

}
