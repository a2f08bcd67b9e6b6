#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/Inks.hpp"
#include "engine/device/Device.hpp"
#include "engine/ui/Surroundings.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/shops/Ware.hpp"
#include "scenes/missions/MissionSparkingLevelUpDialog.hpp"
#include "scenes/shops/ShopDialogs.hpp"
#include "scenes/tour/TourItems.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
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

    story.clear();
    banners.Setting(4, 6, [](int) { return "morning"; });
    game.Run(2);
    EXPECT_EQ(story, "page4 ") << "and tells of no other";

    banners.Setting(0, 1, [](int) { return "morning"; });
    finger.Press(rest);
    finger.MoveBy({-700 * unit, 0}, 10);
    finger.Release();
    game.RunSeconds(1);
    EXPECT_NEAR(middle().x, rest.x, 1) << "a single one rests";
    EXPECT_FALSE(row.rightButton->GetGameObject().Active());
}

/// Of each icon whether all of it is seen: "xx." when the third one is cut, or hidden.
std::string SeenOf(const std::vector<ItemIcon*>& icons) {
    constexpr Vector2 ROUNDING{1, 1};
    const Rect screen{{}, Application::Current().GetDevice().screen.size};
    std::string seen;
    for (const ItemIcon* const icon : icons) {
        const Matrix toScreen = icon->GetTransform().LocalToWorld();
        const Rect own = icon->GetTransform().LocalRect();
        const Rect view = Surroundings::Of(icon->GetGameObject()).clip.value_or(screen);
        const bool isWhole = view.Contains(toScreen.Point(own.min + ROUNDING).Flat()) &&
                             view.Contains(toScreen.Point(own.Max() - ROUNDING).Flat());
        seen += isWhole ? 'x' : '.';
    }
    return seen;
}

TEST_F(ItemsTest, RowThatIsFullBeginsAtTheLeftAndScrolls) {
    const auto open = [this](std::size_t things) {
        Ware package{.price = {ItemCategory::STONE, 0, 30}};
        package.contents.assign(things, {ItemCategory::GENERIC_MATERIAL, 1, 5});
        OpenDialog<ShopProductConfirmationDialog>(Free(
            [package](ShopProductConfirmationDialog& dialog) { dialog.Setting(package, Free([](std::int32_t) {})); }));
        game.RunSeconds(1);
        return game.TopDialog<ShopProductConfirmationDialog>().ContentsField->GetInChildren<ItemIcon>();
    };
    game.GoTo("Home");
    const std::vector<ItemIcon*> few = open(3);
    EXPECT_EQ(SeenOf(few), "xxx");
    EXPECT_FLOAT_EQ(Finger::CenterOf(few[1]->GetGameObject()).x, game.GetApplication().GetDevice().screen.size.x / 2);
    game.PressBackKey();

    const std::vector<ItemIcon*> many = open(8);
    EXPECT_EQ(SeenOf(many), "xxxx....");
    finger.Swipe(many[3]->GetGameObject(), {-1500, 0});
    game.RunSeconds(2);
    EXPECT_EQ(SeenOf(many), "....xxxx");
    finger.Tap(many.back()->GetGameObject());
    game.RunSeconds(1);
    EXPECT_EQ(CurrentSceneTag(), ItemDetailDialog::TAG);
}

TEST_F(ItemsTest, RowThatMustBeSeenAtOnceGetsSmaller) {
    std::vector<Zephyk::Api::RewardResult> rewards(1);
    for (std::int32_t id = 1; id <= 8; id++)
        rewards[0].itemInsList.push_back({.itemType = ItemCategory::GENERIC_MATERIAL, .itemId = id});
    game.GoTo("Home");
    OpenDialog<MissionSparkingLevelUpDialog>(
        Free([rewards](MissionSparkingLevelUpDialog& dialog) { dialog.Setting(2, rewards); }));
    game.RunSeconds(1);
    EXPECT_EQ(SeenOf(PiledScene()->GetGameObject().GetInChildren<ItemIcon>()), "xxxxxxxx");
}

}
