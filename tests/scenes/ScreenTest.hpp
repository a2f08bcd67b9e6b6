#pragma once

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/device/Device.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "support/client/Pictures.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

/// The player can use this screen.
inline bool IsOn(const std::string& tag) {
    const Ref<SceneBase> top = CurrentScene();
    return top && top->SceneTag() == tag && top->IsUsable();
}

/// A player who has come far, and goes through the menus by touch. Whoever wants to see them, too, names a folder for
/// pictures, and may choose a `Language` by its number, such as 3 for French: `PICTURES=/tmp/seen LANGUAGE_NUMBER=3
/// build/test/tests/scenes-tests`.
class ScreenTest : public testing::Test {
protected:
    explicit ScreenTest(SmallGame::Screens screens = SmallGame::Screens::Small) : game(screens) {
        game.GetApplication().GetDevice().dataFolder = folder.Path();
        if (const char* const language = std::getenv("LANGUAGE_NUMBER"))
            game.Speak(Language(std::atoi(language)));
        Change([](StandIn::Player& player) { StandIn::Grow(player); });
        game.GoTo("Home");
    }
    ~ScreenTest() override {
        if (!isFailureWanted)
            EXPECT_EQ(game.Log(), std::vector<std::string>{});
    }

    /// What the server holds of the player; the client doesn't know it yet.
    template <class Run>
    void Change(Run change) {
        const auto lock = game.world.servers.world.Lock();
        change(game.world.servers.world.GetPlayer(StandInWorld::UID));
    }
    /// The client learns all of it.
    void Download() { ASSERT_TRUE(game.Download()); }

    /// He knows what is told, and the films.
    void SkipStory(const SceneBase& top) {
        if (const auto* const told = dynamic_cast<const NovirStoryDemo*>(&top))
            Tap(*told->skipButton);
        else if (top.SceneTag() == "DemoProduction")
            game.PressBackKey(0.5);
    }

    /// Waits until the screen is on top and usable. Stories are skipped.
    template <class T>
    T& Screen() {
        EXPECT_TRUE(game.RunUntil([this] {
            const Ref<SceneBase> top = CurrentScene();
            const bool isThere = top && top->IsUsable() && top->MayClose();
            if (isThere && !dynamic_cast<T*>(top.Get()))
                SkipStory(*top);
            return isThere && top && dynamic_cast<T*>(top.Get());
        })) << typeid(T).name()
            << ", not " << CurrentSceneTag();
        WritePicture();
        return dynamic_cast<T&>(*CurrentScene());
    }

    /// To its last page. False when there is none.
    bool ReadGuide() {
        const auto isOpen = [] { return CurrentSceneTag() == "TutorialGuideDialog"; };
        const bool isThere = isOpen();
        while (isOpen())
            game.PressBackKey(1);
        return isThere;
    }

    template <class T>
    T& Go() {
        EXPECT_TRUE(ChangeTo(T::TAG));
        return Screen<T>();
    }

    /// The same, and closes whatever dialogs it opens on the way in.
    template <class T>
    T& GoAndRead() {
        EXPECT_TRUE(ChangeTo(T::TAG));
        return ReadOn<T>();
    }

    /// The same on a screen that comes by itself.
    template <class T>
    T& ReadOn() {
        EXPECT_TRUE(game.RunUntil([this] {
            const Ref<SceneBase> top = CurrentScene();
            if (top && top->MayClose() && top->sceneType == SceneType::Dialog)
                game.PressBackKey(0.5);
            return dynamic_cast<T*>(top.Get()) && top->MayClose();
        }));
        return Screen<T>();
    }

    /// Over the present one.
    template <class T>
    T& Open() {
        EXPECT_TRUE(OpenDialog(T::TAG));
        return Screen<T>();
    }

    /// What shows an entry of a list.
    template <class T>
    static T& Entry(const IconScrollList& list, int index) {
        return dynamic_cast<T&>(*list.IconBaseList().at(std::size_t(index - list.CurrentItemNo())));
    }

    void Tap(const Component& control, double seconds = 0.5) {
        finger.Tap(control.GetGameObject());
        game.RunSeconds(seconds);
    }
    /// By a nervous player, whatever comes after the first tap.
    void TapTwice(const Component& control, double seconds = 0.5) {
        const Vector2 place = Finger::CenterOf(control.GetGameObject());
        for (int tap = 0; tap < 2; tap++) {
            finger.Press(place);
            finger.Release();
            game.Run(1);
        }
        game.RunSeconds(seconds);
    }
    /// The server does what the next such command asks for, but its reply never comes.
    void LoseReply(std::uint16_t command) {
        game.world.servers.agent.SetOrder(command, {.reply = StandIn::Order::Reply::None, .drop = true});
    }

    bool Lasts(const std::function<bool()>& isOver) { return game.Lasts(isOver); }

    void WritePicture() { pictures.Write(game); }

    Pictures pictures;
    bool isFailureWanted = false; // then something is logged
    TemporaryFolder folder;
    SmallGame game;
    Finger finger{game};
};
