#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/Inks.hpp"
#include "engine/device/Device.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "scenes/tour/TourItems.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/icons/IconGenerator.hpp"
#include "shell/icons/ItemDetailDialog.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

using master::ItemCategory;

class ItemsTest : public testing::Test {
protected:
    ItemsTest() { game.Speak(Language::English); }
    ~ItemsTest() override { EXPECT_EQ(game.Log(), std::vector<std::string>{}); }

    SmallGame game;
    Finger finger{game};
};

TEST_F(ItemsTest, TapTellsMoreOfAnItemAndAHoldItsName) {
    const TourItems& page = game.GoTo<TourItems>("TourItems");
    const ItemIcon& icon = *static_cast<const TourItemCell&>(*page.list->IconBaseList()[6]).icon;
    const std::string name = ItemParameter::GetItemName(icon.Type(), icon.Id());
    finger.Press(icon.GetGameObject());
    game.RunSeconds(1);
    EXPECT_TRUE(game.Shows(name));
    finger.Release();
    game.Run(2);
    EXPECT_FALSE(game.ShowsNow(name));
    finger.Tap(icon.GetGameObject());
    game.RunSeconds(1);
    EXPECT_TRUE(game.Shows(name));
    EXPECT_TRUE(dynamic_cast<ItemDetailDialog*>(PiledScene().Get()));
    game.PressBackKey();
}

TEST_F(ItemsTest, IconShowsWhatItIsGiven) {
    game.GoTo("Home");
    ItemIcon& icon = IconGenerator::Instance()->GetItemIcon(ActiveScene()->GetGameObject());
    Player().item.UpdateOtherItem(ItemCategory::EXP, 1, 4);
    icon.isCountCheck = true;
    icon.Setup(ItemCategory::EXP, 1, 4, false, false);
    EXPECT_EQ(icon.numLabel->color, Inks::INK);
    icon.Setup(ItemCategory::EXP, 1, 5000, true, false);
    EXPECT_EQ(icon.numLabel->color, Inks::RED);
    EXPECT_EQ(icon.numLabel->text, "5,000");
    EXPECT_TRUE(icon.newRoot->Active());

    icon.Setup(ItemCategory::EQUIPMENT, 1, false, false);
    EXPECT_FALSE(icon.numLabel->GetGameObject().Active() || icon.newRoot->Active() ||
                 icon.iconImage->GetGameObject().Active());
    GeneralEquipIcon& equipment = *icon.equipIcon;
    EXPECT_NE(equipment.MainImg->sprite, "");
    GeneralEquipIcon::SubIcon marks{.powerup = 2};
    marks.On(GeneralEquipIcon::CURSOR | GeneralEquipIcon::FAVORITE);
    equipment.SetSubIcon(marks);
    EXPECT_TRUE(equipment.CursortIcon->Active() && equipment.FavoriteIcon->Active() && game.ShowsNow("+2"));
    equipment.Setting(-1);
    EXPECT_FALSE(equipment.BgImg->Enabled() || equipment.CursortIcon->Active() || game.ShowsNow("+2"));

    game.GoTo("Slow");
    EXPECT_EQ(game.GetApplication().FindAll<ItemIcon>().size(), 0U) << "it went with its scene";
}

TEST_F(ItemsTest, BannerAtTheSideComesToTheMiddleBeforeItIsChosen) {
    const TourItems& page = game.GoTo<TourItems>("TourItems");
    ScrollBanner& banners = *page.banners;
    std::string story;
    banners.PageChangeUpdateEvent = Free([&story](int index) { story += "page" + std::to_string(index) + " "; });
    banners.OnClickEvent = Free([&story](int index) { story += "chosen" + std::to_string(index) + " "; });
    const InfiniteScroll& row = *banners.scrollRect->GetInfinityScroll();
    const auto middle = [&row] { return Finger::CenterOf(row.GetCenterObject()); };
    const Vector2 rest = middle();
    const float unit = game.GetApplication().GetDevice().screen.size.x / 1080;
    const auto tap = [&](Vector2 place) {
        finger.Press(place);
        finger.Release();
        game.RunSeconds(1);
    };
    tap(rest + Vector2{460, 130} * unit); // past the button that lies there
    tap(rest);
    EXPECT_EQ(story, "page1 chosen1 ");
    EXPECT_NEAR(middle().x, rest.x, 1);

    finger.Press(rest);
    finger.MoveBy({-700 * unit, 0}, 40);
    finger.Release();
    game.RunSeconds(1);
    finger.Tap(row.rightButton->GetGameObject());
    finger.Tap(row.rightButton->GetGameObject()); // too early
    game.RunSeconds(1);
    EXPECT_EQ(story, "page1 chosen1 page2 page0 ") << "they go round";
    EXPECT_NEAR(middle().x, rest.x, 1);
    EXPECT_EQ(page.banners->dotPagenation->PageNumber(), 0);

    banners.Setting(0, 1, [](int) { return "morning"; });
    finger.Press(rest);
    finger.MoveBy({-700 * unit, 0}, 10);
    finger.Release();
    game.RunSeconds(1);
    EXPECT_NEAR(middle().x, rest.x, 1) << "a single one rests";
    EXPECT_FALSE(row.rightButton->GetGameObject().Active());
}

}
