#pragma once

#include "engine/Application.hpp"

#include <filesystem>
#include <functional>
#include <map>
#include <string>

class ButtonExpansion;
class Dropdown;

/// Plays without a player, and leaves a picture of each screen and dialog.
class PictureTour {
public:
    PictureTour(Application& application, std::filesystem::path folder);

    /// From the start to the home screen.
    void Enter();
    /// From there into a battle of the story, and back to its list.
    void PlayStory();
    /// From home to whatever the buttons lead to, until each was pressed.
    void Explore();
    /// Through all pages of the tour.
    void Walk();
    /// A picture of the scene that the game begins with.
    void Show(const std::string& tag);

private:
    using Buttons = std::map<std::string, std::function<void()>>;

    /// All that a player can press now. Rows of a list count as one.
    Buttons WhatCanBePressed();
    void Run(double seconds);
    void WritePicture();
    static std::string Words();
    void WaitFor(const std::string& tag);
    void WaitForTurn();
    void GoBackTo(const std::string& tag);
    void ReachHome();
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
    const std::filesystem::path folder;
    int pictures = 0;
    std::string lastPress; // while it explores
};
