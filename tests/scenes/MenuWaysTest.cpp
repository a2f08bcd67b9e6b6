#include "ScreenTest.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/sound/Sound.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/menu/HelpList.hpp"
#include "scenes/menu/OnePicViewer.hpp"
#include "scenes/presents/PresentBoxScene.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/web/WebViewPopup.hpp"

#include <numeric>

namespace {

using Pixels = std::vector<std::uint8_t>;

/// From 0 to 255, on average.
double Difference(const Pixels& one, const Pixels& other) {
    const auto far = [](int a, int b) { return double(std::abs(a - b)); };
    return std::transform_reduce(one.begin(), one.end(), other.begin(), 0.0, std::plus(), far) / double(one.size());
}

/// Those that differ from the picture before by more than half of what changes around them: no fade does.
std::vector<std::size_t> Jumps(const std::vector<Pixels>& pictures) {
    constexpr std::size_t AROUND = 4;
    constexpr double SEEN = 8; // less is a button or a number that comes
    std::vector<std::size_t> jumps;
    for (std::size_t i = AROUND; i + AROUND < pictures.size(); i++)
        if (const double step = Difference(pictures[i - 1], pictures[i]);
            step > SEEN && step > Difference(pictures[i - AROUND], pictures[i + AROUND]) / 2)
            jumps.push_back(i);
    return jumps;
}

/// The game's menu over the real screens.
class MenuWaysTest : public ScreenTest {
protected:
    MenuWaysTest() : ScreenTest(SmallGame::Screens::Real) { Download(); }

    /// Reads what the screen has to tell first.
    bool Reaches(const std::string& sceneTag) {
        return game.RunUntil([&] {
            const Ref<SceneBase> top = CurrentScene();
            if (top && top->IsUsable() && top->MayClose()) {
                SkipStory(*top);
                if (top && top->sceneType == SceneType::Dialog)
                    game.PressBackKey(0.5);
            }
            return CurrentSceneTag() == sceneTag && top && top->MayClose();
        });
    }

    /// From the touch until the screen has come to rest.
    std::vector<Pixels> Watch(const std::string& sceneTag, const std::function<void()>& touch) {
        constexpr int MOST = 400, REST = 30;
        Renderer& renderer = game.GetApplication().GetRenderer();
        renderer.resolution = {72, 128};
        renderer.drawsEveryFrame = true;
        const Finally seen([&renderer] { renderer.drawsEveryFrame = false; });
        std::vector<Pixels> pictures;
        const auto look = [&](int frames) {
            for (int i = 0; i < frames; i++) {
                game.Run(1);
                pictures.push_back(renderer.Picture().ReadPixels());
            }
        };
        look(5);
        touch();
        for (int i = 0; i < MOST && !IsOn(sceneTag); i++)
            look(1);
        EXPECT_TRUE(IsOn(sceneTag)) << sceneTag;
        look(REST);
        return pictures;
    }
};

TEST_F(MenuWaysTest, EachLeadsSomewhereAndThePlayerComesBack) {
    const Footer& footer = *GeneralRoot::Instance()->UIFooter();
    ASSERT_TRUE(Reaches("Home"));
    for (const FooterWay& way : footer.SubView().ways) {
        if (way.sceneTag.empty() || way.sceneTag == "Home")
            continue;
        Tap(*footer.homeMenuButton.button, 1);
        WritePicture();
        if (!way.button->IsActiveAndEnabled()) {
            game.PressBackKey(1);
            continue;
        }
        Tap(*way.button, 1);
        ASSERT_TRUE(Reaches(way.sceneTag)) << way.sceneTag << ", not " << CurrentSceneTag();
        WritePicture();
        game.PressBackKey(1);
        if (way.isOverMenu) { // the menu is there again
            game.RunSeconds(1);
            game.PressBackKey(1);
        }
        ASSERT_FALSE(footer.IsOpenSubView()) << way.sceneTag;
        ASSERT_TRUE(Reaches("Home")) << "from " << way.sceneTag << " to " << CurrentSceneTag();
    }
}

TEST_F(MenuWaysTest, NothingSpringsFromOnePictureToTheNext) {
    using Found = std::vector<std::size_t>;
    const GameObject& homeButton = *GeneralRoot::Instance()->HomePanel()->panelObject;
    Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    ASSERT_TRUE(Reaches(Home::TAG));
    for (std::size_t i = 0; i < Screen<Home>().ways.size(); i++) {
        const auto button = [i]() -> const Component& { return *dynamic_cast<Home&>(*ActiveScene()).ways[i].button; };
        const std::string tag = Screen<Home>().ways[i].sceneTag;
        if (!button().GetGameObject().ActiveInHierarchy())
            continue;
        Tap(button());
        ASSERT_TRUE(Reaches(tag)) << tag; // after what is told once
        game.PressBackKey();
        if (CurrentSceneTag() != Home::TAG)
            ASSERT_TRUE(ChangeTo(Home::TAG));
        ASSERT_TRUE(Reaches(Home::TAG)) << tag;
        EXPECT_EQ(Jumps(Watch(tag, [&] { finger.Tap(button().GetGameObject()); })), Found{}) << "to " << tag;
        const auto leave = [&] {
            if (i % 2 == 0)
                finger.Tap(homeButton.GetInChildren<ButtonExpansion>().front()->GetGameObject());
            else
                game.GetApplication().GetDevice().backKey.Press();
        };
        EXPECT_EQ(Jumps(Watch(Home::TAG, leave)), Found{}) << "from " << tag;
    }
}

TEST_F(MenuWaysTest, TheWayHomeIsThereWheneverThereIsOneBack) {
    const GameObject& button = *GeneralRoot::Instance()->HomePanel()->panelObject;
    Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    Go<OnePicViewer>();
    Open<HelpListFirst>();
    EXPECT_TRUE(button.ActiveInHierarchy());
    Tap(*button.GetInChildren<ButtonExpansion>().front());
    EXPECT_TRUE(Reaches("Home"));
    EXPECT_FALSE(PiledScene());
}

TEST_F(MenuWaysTest, TheLeaderSpeaksAlsoWhenAnotherScreenHasTakenHisVoiceAway) {
    constexpr const char* VOICE = "vo_0001_aki";
    const Sound& sound = game.GetApplication().GetSound();
    for (const int visit : {1, 2}) {
        Go<PresentBoxScene>();
        CueSheetWrapper::UnregisterCueSheet(VOICE); // as a film does in which he is drawn again
        game.PressBackKey(1);
        const auto& home = Screen<Home>();
        game.RunUntil([&] { return sound.HasCueSheet(VOICE); });
        finger.Tap(home.card->GetGameObject());
        game.Run(5);
        EXPECT_GT(std::ranges::count(sound.Sounding(), VOICE, &SoundingCue::cueSheetName), 0) << visit;
    }
}

TEST_F(MenuWaysTest, HomeShowsWhatHasBeenDoneOverIt) {
    constexpr std::int16_t MISSIONS = 42;
    Saved::Common& options = Saves().common;
    const bool isMoving = options.GetScreen().isCardCharaAnimePlay_;
    const auto& home = Screen<Home>();
    Tap(*GeneralRoot::Instance()->UIFooter()->homeMenuButton.button, 1);
    Player().notification.UpdateData({.missionCount = MISSIONS});
    options.UpdateIsCharaAnimPlay(!isMoving);
    game.PressBackKey(1);
    EXPECT_EQ(home.missionBadge->GetNumber(), MISSIONS);
    EXPECT_EQ(home.charaAnimSwitchPicStop->Active(), !isMoving);
}

TEST_F(MenuWaysTest, HomeTellsTheEndingOfTheStormOnceItsLastBattleIsWon) {
    constexpr std::int32_t LAST = 50001004, ENDING = 50001044;
    Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    Player().rankEventData.groupId = 0; // it has closed meanwhile
    const auto told = [this] {
        Go<OnePicViewer>();
        EXPECT_TRUE(ChangeTo(Home::TAG));
        EXPECT_TRUE(Reaches(Home::TAG));
        return Saves().eventNotice.ReadEventNoticeIds();
    };
    using Ids = std::vector<std::int32_t>;
    Player().storyData.masterInfo[LAST].progress = Mirror::StoryProgress::NotClear;
    EXPECT_EQ(told(), Ids{});
    Player().storyData.masterInfo[LAST].progress = Mirror::StoryProgress::Clear;
    EXPECT_EQ(told(), Ids{ENDING});
    EXPECT_EQ(told(), Ids{ENDING});
}

TEST_F(MenuWaysTest, TalesFindTheButtonsOfHomeByWhereTheyLead) {
    ASSERT_TRUE(Reaches(Home::TAG));
    for (const std::string path : {"Home/sceneObject/PresentBoxScene", "Home/sceneObject/dock/GachaTop"}) {
        Tap(game.Find(path).GetTransform());
        EXPECT_TRUE(Reaches(path.substr(path.rfind('/') + 1)));
        ASSERT_TRUE(ChangeTo(Home::TAG) && Reaches(Home::TAG));
    }
}

TEST_F(MenuWaysTest, HomeIsOpenWhileSubscriptionsAreClosed) {
    const auto& home = Screen<Home>();
    EXPECT_TRUE(game.RunUntil([&home] { return home.vipObject->Active(); }));
    game.world.servers.agent.SetOrder(Zephyk::Api::GetAvailableVipIdListRequest::CmdId,
                                      {.status = Zephyk::Api::StatusCode::ERROR_MAINTENANCE_SHOP});
    Go<PresentBoxScene>();
    game.PressBackKey(1);
    EXPECT_FALSE(Screen<Home>().vipObject->Active());
}

TEST_F(MenuWaysTest, HelpHasPagesForItsChapters) {
    const auto first = [](const HelpList& list) -> const Component& {
        return *list.GetGameObject().GetInChildren<HelpListNode>().front()->button;
    };
    Tap(first(Open<HelpListFirst>()), 1);
    Tap(first(Screen<HelpListSecond>()), 1);
    EXPECT_FALSE(Screen<WebViewPopup>().GetGameObject().GetInChildren<WebParagraph>().empty());
    game.PressBackKey();
    Screen<HelpListSecond>();
    game.PressBackKey();
    Screen<HelpListFirst>();
}

TEST_F(MenuWaysTest, LargePicturesFollowEachOtherInACircle) {
    auto& viewer = Go<OnePicViewer>();
    const auto sprite = [&] {
        game.Run(1);
        return viewer.picture->GetInChildren<Image>().front()->sprite;
    };
    const std::string first = sprite();
    EXPECT_FALSE(first.empty());
    viewer.OnClickLeft();
    EXPECT_EQ(viewer.nameText->text, std::to_string(viewer.ids.back()));
    EXPECT_NE(sprite(), first);
    viewer.OnClickRight();
    EXPECT_EQ(sprite(), first);
}

}
