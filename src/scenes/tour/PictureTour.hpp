#pragma once

#include "engine/Application.hpp"

#include <filesystem>
#include <string>

/// Walks through the tour without a player, and leaves a picture of each page and dialog.
class PictureTour {
public:
    PictureTour(Application& application, std::filesystem::path folder);

    void Walk();
    /// A picture of the scene that the game begins with.
    void Show(const std::string& tag);

private:
    void Run(double seconds);
    void WritePicture();
    void WaitFor(const std::string& tag);
    void ShowWhatIsHidden();

    Application& application;
    const std::filesystem::path folder;
    int pictures = 0;
};
