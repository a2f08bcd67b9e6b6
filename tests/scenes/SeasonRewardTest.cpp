#include "engine/device/Device.hpp"
#include "engine/ui/Surroundings.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/shops/Ware.hpp"
#include "scenes/missions/MissionSparkingLevelUpDialog.hpp"
#include "scenes/online/OnlineSeasonRewards.hpp"
#include "scenes/shops/ShopDialogs.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/icons/ItemDetailDialog.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

TEST(SeasonReward, TellsTheRankOrThePlace) {
    using Mode = OnlineBattleSeasonRewardDialog::Mode;
    SmallGame game;
    game.Speak(Language::English);
    game.GoTo("Home");
    const auto open = [&](Mode mode, std::int32_t seasonId, std::int32_t number) {
        OpenDialog<OnlineBattleSeasonRewardDialog>(Free([=](OnlineBattleSeasonRewardDialog& dialog) {
            dialog.Setup(mode, seasonId, {{.item = {master::ItemCategory::EXP, 1, 12}}}, number);
        }));
        game.RunSeconds(1);
    };
    const std::int32_t season = rating_battle_season::data()[0].season_id;
    open(Mode::Ranking, season, 1234);
    EXPECT_TRUE(game.Shows("No. 1,234") && game.Shows("12") && !game.ShowsNow(OnlineFunction::GetRankName(4)));
    game.PressBackKey();
    open(Mode::Season, season, 4);
    EXPECT_TRUE(game.Shows(OnlineFunction::GetRankName(4)) && !game.ShowsPartNow("No. "));
    game.PressBackKey();
    open(Mode::Season, 99999, 4); // the tables are older than the season
    EXPECT_TRUE(game.Shows(OnlineFunction::GetRankName(4)));
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

/// Of each icon whether all of it is seen: "xx." when the third one is cut, or hidden.
std::string SeenOf(const std::vector<ItemIcon*>& icons, const Rect& screen) {
    constexpr Vector2 ROUNDING{1, 1};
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

class ManyThingsTest : public testing::Test {
protected:
    ManyThingsTest() { game.GoTo("Home"); }

    std::vector<ItemIcon*> OpenPackage(std::size_t things) {
        Ware package{.price = {master::ItemCategory::STONE, 0, 30}};
        package.contents.assign(things, {master::ItemCategory::GENERIC_MATERIAL, 1, 5});
        OpenDialog<ShopProductConfirmationDialog>(Free(
            [package](ShopProductConfirmationDialog& dialog) { dialog.Setting(package, Free([](std::int32_t) {})); }));
        game.RunSeconds(1);
        return game.TopDialog<ShopProductConfirmationDialog>().ContentsField->GetInChildren<ItemIcon>();
    }

    SmallGame game;
    Finger finger{game};
    const Rect screen{{}, game.GetApplication().GetDevice().screen.size};
};

TEST_F(ManyThingsTest, LieInARowThatBeginsAtTheLeftAndScrolls) {
    const std::vector<ItemIcon*> few = OpenPackage(3);
    EXPECT_EQ(SeenOf(few, screen), "xxx");
    EXPECT_FLOAT_EQ(Finger::CenterOf(few[1]->GetGameObject()).x, screen.size.x / 2);
    game.PressBackKey();

    const std::vector<ItemIcon*> many = OpenPackage(8);
    EXPECT_EQ(SeenOf(many, screen), "xxxx....");
    finger.Swipe(many[3]->GetGameObject(), {-2 * screen.size.x, 0});
    game.RunSeconds(2);
    EXPECT_EQ(SeenOf(many, screen), "....xxxx");
    finger.Tap(many.back()->GetGameObject());
    game.RunSeconds(1);
    EXPECT_EQ(CurrentSceneTag(), ItemDetailDialog::TAG);
}

TEST_F(ManyThingsTest, AreSmallerWhereAllOfThemMustBeSeen) {
    std::vector<Zephyk::Api::RewardResult> rewards(1);
    for (std::int32_t id = 1; id <= 8; id++)
        rewards[0].itemInsList.push_back({.itemType = master::ItemCategory::GENERIC_MATERIAL, .itemId = id});
    OpenDialog<MissionSparkingLevelUpDialog>(
        Free([rewards](MissionSparkingLevelUpDialog& dialog) { dialog.Setting(2, rewards); }));
    game.RunSeconds(1);
    const auto& dialog = game.TopDialog<MissionSparkingLevelUpDialog>();
    EXPECT_EQ(SeenOf(dialog.GetGameObject().GetInChildren<ItemIcon>(), screen), "xxxxxxxx");
}

}
