#include "ScreenTest.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/client/DataBase.hpp"

namespace {

using master::ItemCategory;

constexpr std::int32_t FELT = 2, STREAMER = 24, DOOR = 10100400, LAST_EVENT = 60010100, EVENT = 60020100;

class ItemCostTest : public ScreenTest {
protected:
    ItemCostTest() { Download(); }

    static std::int32_t Place(StoryType type) {
        const auto battle = ItemCostDialogItemNode::GetSerchStory({ItemCategory::GENERIC_MATERIAL, FELT}, type);
        return battle ? battle->story_master_id : 0;
    }
};

TEST_F(ItemCostTest, NamesTheEarliestBattleAndTheBestOpenEvent) {
    EXPECT_EQ(Place(StoryType::Episode), DOOR);
    EXPECT_EQ(Place(StoryType::Event), 0);
    ChangeRows<ItemGroup>(+[](item_get_correlation& row) { // all lead to the same item
        row.item_category = ItemCategory::GENERIC_MATERIAL;
        row.item_id = FELT;
        if (row.story_id / 1'000'000 == 50) {
            const bool isBest = row.mode == "50010100_21_1";
            row.story_id = isBest ? LAST_EVENT : EVENT;
            row.advice_rate = isBest ? 10 : 20;
        }
    });
    EXPECT_EQ(Place(StoryType::Episode), DOOR);
    EXPECT_EQ(Place(StoryType::Event), LAST_EVENT);
    EXPECT_EQ(Place(StoryType::Train), 0);
    ChangeRows<StoryGroup>(+[](story_event& event) {
        event.event_type = 0; // for everybody
        if (event.id == 1)
            event.event_display_end_date = event.event_display_begin_date;
    });
    EXPECT_EQ(Place(StoryType::Event), EVENT);
}

TEST_F(ItemCostTest, TellsOfBattlesThatArentOpenYet) {
    ItemCostDialog::Open({{ItemCategory::ZENY, 0, 100},
                          {ItemCategory::GENERIC_MATERIAL, FELT, 1},
                          {ItemCategory::GENERIC_MATERIAL, STREAMER, 1'000},
                          {ItemCategory::SHARD, 5, 30}},
                         "BST_0010", {.character_id = 5});
    const auto& rows = Screen<ItemCostDialog>().Items();
    EXPECT_EQ(SceneRoot::Instance()->ChangeSceneData().character_id, 5);
    EXPECT_FALSE(rows[0]->UnavailableText->GetGameObject().Active()) << "every battle brings Buttons";
    EXPECT_TRUE(rows[3]->UnavailableText->GetGameObject().Active());
    Tap(*rows[2]->InfoList[0]->button);
    EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("CMN_0515")));
    WritePicture();
    game.RunSeconds(1);
    EXPECT_FALSE(game.ShowsNow(LanguageMasterData::GetLocalizeText("CMN_0515")));
    game.PressBackKey(1);
    EXPECT_TRUE(SceneRoot::Instance()->ChangeSceneData().scene_name.empty()) << "nobody waits for the player";
}

}
