#include "requests/TimeOutItems.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Settings.hpp"
#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>

namespace {

TEST(TimeOutItems, AreKeptByTheServerAsWholeNumbers) {
    SmallGame game;
    Saved::TimeOutItemData& kept = UserDataRoot::Instance()->localSaveData->timeOutItem;
    const auto run = [&game](Routine routine) {
        const RoutineHandle running = SceneRoot::Instance()->StartCoroutine(std::move(routine));
        ASSERT_TRUE(game.RunUntil([&running] { return !running->KeepWaiting(); }));
    };
    for (int i = 0; i < 12; i++)
        kept.stamina_.push_back(10'000'000 + i);
    TimeOutItems::RemoveData(10'000'000);
    kept.stamina_.push_back(99'999'999);
    run(TimeOutItems::SetData());
    EXPECT_FALSE(kept.stamina_flg_);
    const std::string text = game.world.Get<StandIn::Settings>().entries["stamina_deadline_item_data"];
    EXPECT_EQ(text.size(), 98U) << "eleven ids; the twelfth would be cut";

    kept.stamina_.clear();
    run(TimeOutItems::GetData());
    EXPECT_EQ(kept.stamina_.size(), 11U);
    EXPECT_EQ(kept.stamina_.back(), 10'000'011);
}

}
