#pragma once

#include "devtools/TourAlbum.hpp"
#include "devtools/WayFinder.hpp"
#include "engine/Application.hpp"

#include <functional>
#include <map>
#include <set>
#include <string>

class ButtonExpansion;
class Dropdown;
class SceneBase;

/// Plays without a player, and leaves a picture of each screen and dialog.
class PictureTour {
public:
    PictureTour(Application& application, TourAlbum& album);

    /// From the start to the home screen.
    void Enter();
    /// From wherever he is.
    void ReachHome();
    /// From there into a battle of the story, which he gives up, and into it again.
    void PlayStory();
    void LoseBattle();
    /// And back home.
    void GoToRatedBattles();
    /// As the app does after an error. The servers may have something to tell first.
    void StartAgain();
    /// From a screen to whatever the buttons lead to, until each was pressed.
    void Explore(const std::string& start);
    /// A picture of the scene that the game begins with.
    void Show(const std::string& tag);

private:
    using Buttons = std::map<std::string, std::function<void()>>;

    /// All that a player can press now. Rows of a list count as one.
    Buttons WhatCanBePressed();
    static std::string Place(const std::string& before, const std::string& press);
    void Run(double seconds);
    void Look();
    bool IsNew(const SceneBase& scene) const;
    static std::string NameOf(const SceneBase& scene);
    void WritePicture();
    void WaitFor(const std::string& tag);
    void WaitForTurn();
    void GoHome();
    void BeginBattle();
    void Answer();
    void Settle();
    bool ReadStory();
    void Touch();
    [[noreturn]] void GiveUp() const;
    void ShowWhatIsHidden();
    /// Each of its options.
    void ShowAll(Dropdown& list);
    /// Presses the button, and answers what is asked until the scene is there.
    void Press(ButtonExpansion& button, const std::string& nextTag);

    Application& application;
    TourAlbum& album;
    std::set<std::string> known; // of which there is a picture
    Ref<SceneBase> shown, answered;
    WayFinder ways;
    std::string home;        // where the exploration begins
    bool isStarting = false; // the game, and isn't home yet
    std::size_t tries = 0;   // to answer the same scene
    int framesShown = 0;
    std::string lastPress; // while it explores
};
