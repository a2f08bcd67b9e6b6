#pragma once

#include "devtools/Explorer.hpp"
#include "devtools/TourAlbum.hpp"

#include <set>

class ButtonExpansion;
class Dropdown;

/// Plays without a player, and leaves a picture of each screen and dialog.
class PictureTour : public Explorer {
public:
    PictureTour(Application& application, TourAlbum& album);

    /// From the start to the home screen.
    void Enter();
    /// From there into a battle of the story, which he gives up, and into it again.
    void PlayStory();
    void LoseBattle();
    /// And back home.
    void GoToRatedBattles();
    /// Whatever takes several right steps, one after the other.
    void FollowPlans();
    /// A picture of the scene that the game begins with.
    void Show(const std::string& tag);

private:
    void Step() override;
    bool IsDone() const override;
    static std::string NameOf(const SceneBase& scene);
    void WritePicture();
    void WaitForTurn();
    void BeginBattle();
    /// From where a battle is told of.
    void SetOut();
    void BoostSomebody();
    void LookAtWorn();
    void MakeWithoutRoom();
    void WinEventBattle();
    void ShowWhatIsHidden();
    /// Each of its options.
    void ShowAll(Dropdown& list);
    /// Presses the button, and answers what is asked until the scene is there.
    void Press(ButtonExpansion& button, const std::string& nextTag);

    TourAlbum& album;
    std::set<std::string> known; // of which there is a picture
    Ref<SceneBase> shown;
    int framesShown = 0;
};
