#include "shell/widgets/ItemView.hpp"
#include "engine/device/Device.hpp"

#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>

namespace {

TEST(ItemView, ShowsAnAmountWithItsLabel) {
    SmallGame game;
    game.Speak(Language::English);
    ItemView& view = game.AddObject("view").Add<ItemView>();
    view.subject = &game.AddObject("subject").Add<TextExpansion>();
    view.value = &game.AddObject("value").Add<TextExpansion>();
    view.Setup({ItemViewParam::Subject::Possession, 12'345}, "x {0}");
    EXPECT_EQ(view.subject->text, "Owned");
    EXPECT_EQ(view.value->text, "x 12,345");
    game.Speak(Language::Portuguese);
    view.Setup("", 6'789, "");
    EXPECT_EQ(view.subject->text, "Owned");
    EXPECT_EQ(view.value->text, "6.789");
    view.Setup("Now", "");
    EXPECT_EQ(view.subject->text, "Now");
    EXPECT_EQ(view.value->text, "6.789");
}

}
