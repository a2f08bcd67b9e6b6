#pragma once

#include "devtools/Explorer.hpp"

#include <filesystem>

class ButtonExpansion;
class Dropdown;

/// Plays without a player, and leaves a picture of each screen and dialog.
class PictureTour : public Explorer {
public:
    PictureTour(Application& application, std::filesystem::path folder);

    /// From the start to the home screen.
    void Enter();
    /// From there into a battle of the story, and back to its list.
    void PlayStory();
    /// Through all pages of the tour.
    void Walk();
    /// A picture of the scene that the game begins with.
    void Show(const std::string& tag);

private:
    void OnShown() override { WritePicture(); }
    void WritePicture();
    void WaitFor(const std::string& tag);
    void WaitForTurn();
    void GoBackTo(const std::string& tag);
    void ShowWhatIsHidden();
    /// Each of its options.
    void ShowAll(Dropdown& list);
    /// Presses the button, and answers what is asked until the scene is there.
    void Press(ButtonExpansion& button, const std::string& nextTag);

    const std::filesystem::path folder;
    int pictures = 0;
};
