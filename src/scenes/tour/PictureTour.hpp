#pragma once

#include "engine/Application.hpp"

#include <filesystem>
#include <string>

/// Plays without a player, and leaves a picture of each screen and dialog.
class PictureTour {
public:
    PictureTour(Application& application, std::filesystem::path folder);

    /// From the start to the home screen.
    void Enter();
    /// Through all pages of the tour.
    void Walk();
    /// A picture of the scene that the game begins with.
    void Show(const std::string& tag);

private:
    void Run(double seconds);
    void WritePicture();
    void WaitFor(const std::string& tag);
    void Answer();
    void ShowWhatIsHidden();

    Application& application;
    const std::filesystem::path folder;
    int pictures = 0;
};
