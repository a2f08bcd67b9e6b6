#pragma once

#include "engine/device/Orientation.hpp"
#include "engine/movie/MoviePlayer.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Shows the opening film, upright or, when the player turns the device or taps the film, on its side.
class OpeningMovieScene : public SceneBase {
public:
    static constexpr const char* TAG = "OpeningMovieScene";

    Ref<Transform> targetImageRect; // fills the screen, however it is held
    Ref<MoviePlayer> moviePlayer;
    Ref<CanvasGroup> uiButton; // turns with the film
    Ref<ButtonExpansion> skipButton;
    FIELDS_OF(SceneBase, targetImageRect, moviePlayer, uiButton, skipButton)
    OPERATIONS(TapScreenButton, TapSkipButton)

    /// What comes after the film. Without it the scene closes.
    void Setting(Callback newFinishEvent) { finishEvent = std::move(newFinishEvent); }
    using SceneBase::Setting;

    void SetUpScene() override;
    Routine Load() override;
    void Dispose() override;

    void TapScreenButton();
    void TapSkipButton();

protected:
    void DoneStart() override;

private:
    struct Pose {
        float angle = 0; // in degrees
        bool isOnItsSide = false;
    };

    Routine PlayProc();
    Routine SkipProc();
    void FollowDevice();
    void TurnTo(Pose next, bool isAtOnce = false);
    Routine TurnProc(Pose next, float seconds);
    void Show(float angle, float turned);

    Callback finishEvent;
    Pose pose;
    RoutineHandle screenProc;
    Orientation orientation = Orientation::Unknown; // as the device was held last
    double heldSince = 0;
    bool hasTurned = false;
    bool isSkip = false;
    int soundIndex = -1;
};
