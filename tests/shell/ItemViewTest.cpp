#include "shell/spare/ItemView.hpp"
#include "data/ItemParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>

namespace {

TEST(ItemView, ShowsAnAmountWithItsLabel) {
    SmallGame game;
    game.Speak(Language::English);
    ItemView& view = game.AddObject("view").Add<ItemView>();
    view.subject = &game.AddObject("subject").Add<TextExpansion>();
    view.value = &game.AddObject("value").Add<TextExpansion>();
    view.image = &game.AddObject("image").Add<Image>();
    view.Setup({ItemViewParam::Subject::Possession, 12'345, master::ItemCategory::ZENY, 0}, "x {0}");
    EXPECT_EQ(view.subject->text, "Owned");
    EXPECT_EQ(view.value->text, "x 12,345");
    EXPECT_EQ(view.image->sprite, ItemParameter::GetItemSprite(master::ItemCategory::ZENY, 0, false));
    EXPECT_TRUE(view.image->GetGameObject().Active());
    game.Speak(Language::Portuguese);
    view.Setup("", 6'789, "");
    EXPECT_EQ(view.subject->text, "Owned");
    EXPECT_EQ(view.value->text, "6.789");
    EXPECT_FALSE(view.image->GetGameObject().Active());
    view.Setup("Now", "");
    EXPECT_EQ(view.subject->text, "Now");
    EXPECT_EQ(view.value->text, "6.789");
}

}
