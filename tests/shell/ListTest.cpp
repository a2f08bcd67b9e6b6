#include "data/texts/LanguageMasterData.hpp"
#include "engine/device/Device.hpp"
#include "engine/ui/Text.hpp"
#include "scenes/tour/TourLists.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

#include <random>

namespace {

class ListTest : public testing::Test {
protected:
    ~ListTest() override { EXPECT_EQ(game.Log(), std::vector<std::string>{}); }

    /// Every place in the view shows its own entry, and none beyond the last.
    void ExpectRowsInOrder() {
        const IconScrollList& list = *page.rows;
        const float top = -list.AnchoredPosition(), bottom = top + page.scroll->GetTransform().Size().y;
        int inView = 0;
        for (const Ref<IconBase>& icon : list.IconBaseList()) {
            const float place = -icon->GetTransform().anchoredPosition.y;
            const int entry = static_cast<int>(std::lround(place / list.ItemDistance()));
            const bool isEntry = entry >= 0 && entry < list.iconMax;
            ASSERT_EQ(icon->GetGameObject().Active(), isEntry) << entry;
            if (isEntry) {
                ASSERT_EQ(static_cast<TourRow&>(*icon).words->text,
                          LanguageMasterData::GetLocalizeText("TOU_0211", {entry + 1}));
                inView += place < bottom && place + list.ItemDistance() > top;
            }
        }
        const float first = std::clamp(std::floor(top / list.ItemDistance()), 0.0f, float(list.iconMax));
        const float last = std::clamp(std::ceil(bottom / list.ItemDistance()), 0.0f, float(list.iconMax));
        ASSERT_EQ(inView, static_cast<int>(last - first)) << "from " << first;
    }

    TourLists& Open() {
        game.Speak(Language::English);
        return game.GoTo<TourLists>("TourLists");
    }

    SmallGame game;
    Finger finger{game};
    TourLists& page = Open();
};

TEST_F(ListTest, ThousandsOfRowsMayChangeWhileTheyScroll) {
    std::mt19937 random(7);
    for (int round = 0; round < 60; round++) {
        finger.Press(page.scroll->GetGameObject());
        finger.MoveBy({0, static_cast<float>(random() % 900) - 300}, 4);
        if (random() % 3 == 0)
            (random() % 2 ? page.OnFewer() : page.OnMore());
        finger.Release();
        for (unsigned frame = random() % 20; frame > 0; frame--) {
            game.Run(1);
            ASSERT_NO_FATAL_FAILURE(ExpectRowsInOrder()) << "round " << round;
        }
        if (random() % 9 == 0) // its window gets another shape
            game.GetApplication().GetDevice().screen.size.y = static_cast<float>(1920 + random() % 600);
        if (random() % 5 == 0)
            page.rows->SetAnchoredPosition(-static_cast<float>(random() % 5000) * page.rows->ItemDistance());
    }
    page.rows->IconSetting(0);
    page.rows->ItemSetup(false);
    game.RunSeconds(1);
    ExpectRowsInOrder();
}

TEST_F(ListTest, RowThatIsTappedIsTheOneThatIsSeen) {
    page.rows->SetAnchoredPosition(-4000 * page.rows->ItemDistance());
    game.Run(2);
    for (const Ref<IconBase>& icon : page.rows->IconBaseList())
        if (static_cast<TourRow&>(*icon).words->text == "Entry 4,003")
            finger.Tap(icon->GetGameObject());
    game.RunSeconds(0.5);
    EXPECT_EQ(page.said->text, "Entry 4,003");
}

/// Turned by a drag of so many units that takes so many frames.
struct Drag {
    const char* what;
    float way;
    int frames;
    int page;
};

class DragTest : public ListTest, public testing::WithParamInterface<Drag> {};

TEST_P(DragTest, EndsOnAPage) {
    game.RunSeconds(0.5);
    finger.Press(page.turner->GetGameObject());
    finger.MoveBy({GetParam().way, 0}, GetParam().frames);
    finger.Release();
    game.RunSeconds(2);
    EXPECT_EQ(page.cards->Page(), GetParam().page);
    EXPECT_EQ(std::fmod(page.cards->AnchoredPosition(), page.cards->ItemDistance()), 0);
    EXPECT_EQ(page.dots->PageNumber(), GetParam().page);
}

INSTANTIATE_TEST_SUITE_P(All, DragTest,
                         testing::Values(Drag{"a flick turns one page", -60, 5, 1},
                                         Drag{"back from the first lies the last", 60, 5, 7},
                                         Drag{"a short slow drag turns none", -60, 30, 0},
                                         Drag{"a long one does", -200, 30, 1}),
                         [](const testing::TestParamInfo<Drag>& info) { return "Drag" + std::to_string(info.index); });

TEST_F(ListTest, OtherEntriesBeginAtTheirTop) {
    finger.Press(page.scroll->GetGameObject());
    finger.MoveBy({0, 600}, 6);
    finger.Release();
    page.rows->ItemSetup();
    game.RunSeconds(1);
    EXPECT_EQ(page.rows->AnchoredPosition(), 0) << "though the list still ran";
}

TEST_F(ListTest, ArrowsTurnPagesOneByOneAndAroundTheEnd) {
    game.RunSeconds(0.5);
    page.back->OnForceClick();
    page.back->OnForceClick(); // it still moves
    game.RunSeconds(1);
    EXPECT_EQ(page.cards->Page(), 7);
    page.turner->ForceNo(1);
    game.RunSeconds(1);
    EXPECT_EQ(page.cards->Page(), 1);
    EXPECT_NEAR(page.cards->AnchoredPosition(), -page.cards->ItemDistance(), 0.1f) << "it took the short way";

    page.cards->isLoop_ = false;
    page.turner->ForceNo(7);
    game.RunSeconds(1);
    page.turner->ForceNext();
    game.RunSeconds(1);
    EXPECT_EQ(page.cards->Page(), 7);
}

TEST_F(ListTest, PageThatIsHiddenWhileItTurnsIsUsableAfterwards) {
    game.RunSeconds(0.5);
    page.next->OnForceClick();
    game.Run(5);
    page.turner->GetGameObject().SetActive(false);
    page.turner->GetGameObject().SetActive(true);
    EXPECT_FALSE(page.turner->IsMoving());
    page.turner->ForceNext();
    game.RunSeconds(1);
    EXPECT_EQ(std::fmod(page.cards->AnchoredPosition(), page.cards->ItemDistance()), 0);
    finger.Tap(page.next->GetGameObject());
}

TEST_F(ListTest, PagesMayGoWhileTheListTurnsToThem) {
    game.RunSeconds(0.5);
    page.cards->isLoop_ = false;
    for (const bool isByFinger : {false, true}) {
        page.cards->IconSetting(8);
        page.cards->Initialize();
        page.turner->ForceNo(isByFinger ? 6 : 7);
        if (isByFinger) {
            game.RunSeconds(1);
            finger.Swipe(page.turner->GetGameObject(), {-300, 0});
        }
        game.Run(3);
        page.cards->IconSetting(3);
        page.cards->ItemSetup(false);
        game.RunSeconds(2);
        EXPECT_FALSE(page.turner->IsMoving());
        EXPECT_EQ(page.cards->Page(), 2);
        EXPECT_EQ(page.cards->AnchoredPosition(), -2 * page.cards->ItemDistance());
    }
}

TEST_F(ListTest, PageThatIsHiddenUnderTheFingerRestsOnAPage) {
    game.RunSeconds(0.5);
    finger.Press(page.turner->GetGameObject());
    finger.MoveBy({-200, 0}, 20);
    page.turner->GetGameObject().SetActive(false);
    finger.Release();
    page.turner->GetGameObject().SetActive(true);
    game.RunSeconds(1);
    EXPECT_EQ(std::fmod(page.cards->AnchoredPosition(), page.cards->ItemDistance()), 0);
}

}
