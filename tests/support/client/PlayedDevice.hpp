#pragma once

#include "requests/ServerSettings.hpp"
#include "shell/web/WebView.hpp"
#include "standin/StandInServers.hpp"
#include "standin/data/DataServer.hpp"
#include "support/client/Pictures.hpp"
#include "support/client/TestGame.hpp"
#include "support/engine/Finger.hpp"

#include <filesystem>

/// All servers that the game has, with everything on them.
struct AllServers {
    AllServers();
    operator ServerSettings() const { return ServerSettings(game.SettingsWith(data)); }

    StandIn::StandInServers game;
    StandIn::DataServer data;
};

/// The whole game, on a device with a folder of its own. Its player goes on by touch.
class PlayedDevice {
public:
    /// The servers outlive it, as they do a game that is killed.
    PlayedDevice(const ServerSettings& servers, const std::filesystem::path& folder);

    /// The player has an account, has come far, and was here today.
    void SignIn(AllServers& servers, std::int64_t uid);
    void Begin();
    /// On top, and waits for the player.
    bool Reaches(const std::string& tag);
    /// Answers whatever comes so that it leads on, until the screen is there.
    bool PlayTo(const std::string& tag);
    /// Answers what is there now.
    void PlayOn();
    /// Of a page that is on its way.
    void FollowLink(const WebView& view, const std::string& words);
    /// In the middle of the screen.
    void Touch();

    TestGame game;
    Finger finger{game};

private:
    bool IsWaiting();
    /// Whatever comes next and waits for the player.
    bool See();
    void Answer();

    Pictures pictures;
};
