#include "requests/TimeOutItems.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "standin/agent/Settings.hpp"
#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>
#include <numeric>

namespace {

TEST(TimeOutItems, AreKeptByTheServerAsWholeNumbers) {
    SmallGame game;
    Saved::TimeOutItemData& kept = Saves().timeOutItem;
    std::vector<std::int32_t> ids(12);
    std::iota(ids.begin(), ids.end(), 10'000'000);
    ids.push_back(99'999'999);
    kept.SetStamina(ids);
    TimeOutItems::RemoveData(10'000'000);
    ASSERT_TRUE(game.Finish(TimeOutItems::SetData()));
    EXPECT_FALSE(kept.IsUntold());
    const std::string text = game.world.Get<StandIn::Settings>().entries["stamina_deadline_item_data"];
    EXPECT_EQ(text.size(), 98U) << "eleven ids; the twelfth would be cut";

    kept.SetStamina({});
    ASSERT_TRUE(game.Finish(TimeOutItems::GetData()));
    EXPECT_EQ(kept.Stamina().size(), 11U);
    EXPECT_EQ(kept.Stamina().back(), 10'000'011);
}

}
