#include "assets/LanguageMasterData.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/ui/Raycast.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

namespace {

/// From the list of a story to a battle and back, by touch alone.
class BattleRoadTest : public testing::Test {
protected:
    static constexpr std::int32_t BATTLE = 10100400;

    BattleRoadTest() {
        game.GetApplication().GetDevice().dataFolder = folder.Path();
        if (const char* culture = std::getenv("CULTURE"))
            game.GetApplication().GetDevice().culture = culture;
        {
            const auto lock = game.world.servers.world.Lock();
            StandIn::Grow(game.world.servers.world.GetPlayer(StandInWorld::UID));
        }
        ClientRequest::CheckNewDay({.nonce = 1});
        Load();
        SceneRoot::Instance()->ChangeInstantScene("Home");
        EXPECT_TRUE(game.RunUntil([] { return SceneRoot::Instance()->CurrentSceneTag() == "Home"; }));
        UserDataRoot::Instance()->userData->tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    }
    void Load() {
        Answer all;
        int steps = 0;
        SceneRoot::Instance()->StartCoroutine(SceneRoot::Instance()->DownloadUserData(Free([&steps] { steps++; })));
        EXPECT_TRUE(game.RunUntil([&] { return steps > 20; }));
    }

    /// Music that hasn't been downloaded is no fault.
    std::vector<std::string> Faults() const {
        std::vector<std::string> faults = game.Log();
        std::erase_if(faults, [](const std::string& line) { return line.starts_with("cue sheet bgm_"); });
        return faults;
    }
    template <class T>
    T& WaitFor() {
        const auto isShown = [] {
            const Ref<SceneBase> scene = SceneRoot::Instance()->ActiveScene();
            return scene && dynamic_cast<T*>(scene.Get()) && scene->IsSceneEnable();
        };
        for (int i = 0; i < 10 && !game.RunUntil(isShown); i++) // a battle takes its time
            ;
        EXPECT_TRUE(isShown()) << T::TAG;
        return dynamic_cast<T&>(*SceneRoot::Instance()->ActiveScene());
    }
    Select6_3& Open() {
        ChangeTo<Select6_3>(Free([](Select6_3& scene) { scene.Setup(BATTLE, 0, false); }));
        Select6_3& select = WaitFor<Select6_3>();
        game.RunSeconds(1);
        return select;
    }
    void Tap(const Component& what, double seconds = 0.5) {
        finger.Tap(what.GetGameObject());
        game.RunSeconds(seconds);
    }
    /// A result counts up until it is tapped.
    void GoOn(const Component& next) {
        constexpr int MOST = 20;
        for (int tap = 0;
             tap < MOST && RaycastAll(Finger::CenterOf(next.GetGameObject())).front() != &next.GetGameObject(); tap++) {
            finger.Press({540, 960});
            finger.Release();
            game.RunSeconds(1);
        }
        Tap(next, 2);
    }
    /// Of friends who have joined or risen.
    void CloseDialogs() {
        constexpr int MOST = 60, REST = 4; // seconds
        for (int time = 0, quiet = 0; time < MOST && quiet < REST; time++, quiet++) {
            game.RunSeconds(1);
            if (!SceneRoot::Instance()->PiledScene())
                continue;
            finger.Press({540, 960});
            finger.Release();
            game.PressBackKey(0.1);
            quiet = 0;
        }
    }
    void Picture(const std::string& name) {
        if (const char* folder = std::getenv("PICTURES"))
            game.GetApplication().GetRenderer().WritePicture(std::string(folder) + "/" + name + ".png");
    }

    TemporaryFolder folder;
    SmallGame game;
    Finger finger{game};
};

TEST_F(BattleRoadTest, ThreeAreChosenFightAndBringSomethingHome) {
    Select6_3& select = Open();
    Picture("1-select");
    for (const std::size_t slot : {4, 0, 2})
        Tap(*select.party[slot]->Button);
    Picture("2-chosen");
    Tap(*select.nextButton, 1);
    Picture("3-cutin");
    WaitFor<BeforeBattleLoad>();
    Picture("4-loading");
    WaitFor<Battle>();
    BattleManager::Instance()->isAutoPlay = true;
    Picture("5-battle");
    auto& result = WaitFor<BattleResultStory>();
    game.RunSeconds(4);
    Picture("6-result");
    EXPECT_TRUE(game.world.Get<StandIn::UploadedPages>().counts.empty()) << "they count for missions now";
    EXPECT_FALSE(game.world.Get<StandIn::Missions>().progress.empty());
    GoOn(*result.nextButton);
    CloseDialogs();
    Picture("7-challenges");
    if (SceneRoot::Instance()->CurrentSceneTag() == BattleResultStory::TAG)
        GoOn(*result.nextButton);
    EXPECT_EQ(SceneRoot::Instance()->CurrentSceneTag(), "StoryList");
    EXPECT_EQ(Faults(), std::vector<std::string>{});
}

}
