#include "ScreenTest.hpp"
#include "data/ItemParameter.hpp"
#include "data/master/LoginBonusGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/home/SpecialLoginBonus.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/icons/ItemDetailDialog.hpp"
#include "support/client/DataBase.hpp"

#include <algorithm>

namespace {

using namespace Zephyk::Api;

class LoginBonusTest : public ScreenTest {
protected:
    static constexpr std::int16_t NOT_YET = 0, TODAY = 1, EARLIER = 2;

    static RewardResult Stones(std::int32_t count) {
        return {.item = {.categoryId = master::ItemCategory::STONE, .itemId = 0, .itemCount = count}};
    }

    static void BeginDay(CheckNewDayResponse reply) {
        reply.newDay = 1;
        Player().login.UpdateNewDayResponse(reply);
        EXPECT_TRUE(SceneRoot::Instance()->ChangeNewDayScene(true));
    }

    /// Today's present is named over the board, on which all days are stamped that the player has. Then he looks at it.
    void ExpectBoard(const std::string& titleId, const std::string& count, int stamps, bool isInPresentBox) {
        const auto& present = Screen<LoginBonusGetDialog>();
        EXPECT_EQ(present.dialogTitle->text, LanguageMasterData::GetLocalizeText(titleId));
        EXPECT_EQ(present.icon->numLabel->text, count) << titleId;
        EXPECT_EQ(present.dialogText->GetGameObject().Active(), isInPresentBox) << titleId;
        const Ref<SceneBase> board = SceneRoot::Instance()->GetBackScene(CurrentScene());
        const auto days = board->GetGameObject().GetInChildren<LoginBonusDailyItem>();
        EXPECT_EQ(std::ranges::count_if(
                      days, [](const auto* day) { return day->getMark->GetGameObject().ActiveInHierarchy(); }),
                  stamps)
            << titleId;
        Tap(*present.buttons.back()); // anywhere
        Tap(*Screen<LoginBonusBoard>().buttons[0]);
    }
};

TEST_F(LoginBonusTest, EachBonusHasItsBoardBeforeThePlayerComesHome) {
    constexpr std::int32_t UNKNOWN = 999;
    ChangeRows<LoginBonusGroup>(+[](login_bonus_event_master& event) { event.end_date.clear(); });
    std::vector<FirstLoginBonusItem> tenDays(9, {EARLIER, Stones(20)}); // more than the board for a week holds
    tenDays.push_back({TODAY, Stones(12)});
    BeginDay({.firstLoginBonusItemList = tenDays,
              .comebackLoginBonusItemList = {{EARLIER, {Stones(3)}}, {TODAY, {Stones(11)}}, {NOT_YET, {}}},
              .loginBonusMonthly = {.loginBonusId = 1, .loginDays = 27},
              .loginBonusEventList = {{UNKNOWN, 1}, {.loginBonusId = 1, .loginDays = 9}}});
    ExpectBoard("LOG_0503", "11", 2, false);
    ExpectBoard("LOG_0502", "12", 10, false);
    ExpectBoard("LOG_0001", "1", 7, true); // the last day of the week goes on
    ExpectBoard("LOG_0500", "5", 27, true);
    EXPECT_EQ(Screen<SceneBase>().SceneTag(), Home::TAG);
}

/// Tables of yesterday know nothing of a piece that the server gives today.
TEST_F(LoginBonusTest, TheMonthCanBeReadAlsoWhereTheTablesLackSomething) {
    constexpr std::int32_t UNKNOWN = 9'999;
    isFailureWanted = true; // it has no name
    const LoginBonus month{.title = "July",
                           .getTitle = "Today",
                           .days = {{master::ItemCategory::EQUIPMENT, UNKNOWN, 1},
                                    {master::ItemCategory::STONE, 0, 5},
                                    {master::ItemCategory::EQUIPMENT, UNKNOWN, 1}},
                           .today = 2};
    OpenDialog<LoginBonusBoard>([month](LoginBonusBoard& board) { board.Setting(month); }, {},
                                LoginBonusBoard::DAILY_TAG);
    ASSERT_TRUE(game.RunUntil([] { return PiledScene() && !SceneRoot::Instance()->IsOpenSceneNow(); }));
    game.PressBackKey(0.5); // too early: today is being stamped
    Tap(*Screen<LoginBonusGetDialog>().buttons.back());
    const auto& board = Screen<LoginBonusBoard>();
    Tap(*board.GetGameObject().GetInChildren<LoginBonusDailyItem>().at(1)->itemIcon);
    EXPECT_EQ(Screen<ItemDetailDialog>().NameText->text, ItemParameter::GetItemName(master::ItemCategory::STONE, 0));
    game.PressBackKey(1);
    Tap(*Screen<LoginBonusBoard>().buttons[0]);
    EXPECT_EQ(Screen<SceneBase>().SceneTag(), Home::TAG);
}

TEST_F(LoginBonusTest, SpecialOneMarksWhatComesTomorrow) {
    OpenDialog<SpecialLoginBonus>([](SpecialLoginBonus& scene) {
        scene.SetBeginner({{EARLIER, Stones(5)}, {TODAY, Stones(5)}, {NOT_YET, Stones(5)}});
    });
    const auto& scene = Screen<SpecialLoginBonus>();
    ASSERT_TRUE(game.RunUntil([&] { return scene.tapObj->GetGameObject().Active(); }));
    WritePicture();
    const auto days = scene.GetGameObject().GetInChildren<LoginBonusDailyItem>();
    ASSERT_EQ(days.size(), 3);
    EXPECT_TRUE(days[1]->getMark->GetGameObject().Active());
    EXPECT_EQ(scene.nextObj->Parent(), &days[2]->GetGameObject());
    Tap(*scene.tapObj, 1);
    EXPECT_EQ(Screen<SceneBase>().SceneTag(), Home::TAG);
}

TEST_F(LoginBonusTest, DayWithoutAnyLeadsHome) {
    BeginDay({});
    game.RunSeconds(1);
    EXPECT_EQ(Screen<SceneBase>().SceneTag(), Home::TAG);
}

}
