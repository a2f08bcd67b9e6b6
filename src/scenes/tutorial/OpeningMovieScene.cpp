#include "scenes/tutorial/OpeningMovieScene.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/ScreenHolders.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "assets/sound/MoviePlayerWrapper.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Restart.hpp"
#include "engine/device/Device.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/touch/TapEffect.hpp"

#include <cmath>

namespace {

constexpr const char* streamingPath = "VFX_Opning01";

}

void OpeningMovieScene::SetUpScene() {
    SceneBase::SetUpScene();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetDialogCloseAction(Bound(this, [this] { TapSkipButton(); }));
    pose = {};
    isSkip = hasTurned = false;
    Show(0, 0);
}

Routine OpeningMovieScene::Load() {
    for (const char* const place : {"st_meadow", "st_harbour", "st_storm", "st_summit"}) {
        Answer loaded;
        ScreenHolders::Instance()->storyDemoHolder->AddAssetBg(place, loaded.Hand());
        co_yield loaded;
    }
    co_yield AssetHolderRoot::Instance()->StreamingLoading(streamingPath);
    MoviePlayerWrapper::SetMoviePath(moviePlayer, AssetHolderRoot::GetDownloadingStreamingPath(streamingPath));
}

void OpeningMovieScene::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(PlayProc());
}

/// A film without its sound is shown all the same.
Routine OpeningMovieScene::PlayProc() {
    constexpr Seconds SILENCE{1};
    GeneralRoot& general = *GeneralRoot::Instance();
    general.PauseBgm();
    if (!moviePlayer->moviePath.empty()) {
        CueSheetWrapper::RegisterCueSheet(streamingPath, moviePlayer->moviePath, "", false);
        soundIndex = general.SysSoundPlayer()->PlaySound(streamingPath, 0);
    }
    moviePlayer->Play();
    orientation = Application::Current().GetDevice().orientation;
    while (moviePlayer->GetStatus() == MoviePlayer::Status::Playing && !isSkip) {
        if (moviePlayer->animator->speed > 0) { // not while the player is asked
            general.UITapEffect()->SetDisplay(false);
            FollowDevice();
        }
        co_yield NextFrame;
    }
    uiButton->blocksRaycasts = false;
    moviePlayer->Stop();
    general.SysSoundPlayer()->StopSound(soundIndex, false);
    if (isSkip)
        co_yield SILENCE;
    if (finishEvent)
        RunOnce(finishEvent);
    else
        CloseScene(this);
}

/// A new position counts once it is held for a moment. A device that lies flat says nothing.
void OpeningMovieScene::FollowDevice() {
    constexpr double HELD_SECONDS = 0.2;
    const Orientation now = Application::Current().GetDevice().orientation;
    if (now != orientation) {
        orientation = now;
        heldSince = Clock().Time();
        hasTurned = true;
    }
    if (!hasTurned || Clock().Time() - heldSince < HELD_SECONDS)
        return;
    hasTurned = false;
    switch (orientation) {
    case Orientation::Portrait:
        return TurnTo({});
    case Orientation::PortraitUpsideDown:
        return TurnTo({180, false});
    case Orientation::LandscapeLeft:
        return TurnTo({270, true});
    case Orientation::LandscapeRight:
        return TurnTo({90, true});
    default:
        return;
    }
}

void OpeningMovieScene::TapScreenButton() {
    TurnTo(pose.isOnItsSide ? Pose{} : Pose{270, true}, pose.isOnItsSide);
}

void OpeningMovieScene::TurnTo(Pose next, bool isAtOnce) {
    constexpr float TURN_SECONDS = 0.1f;
    Restart(*this, screenProc, TurnProc(next, isAtOnce ? 0 : TURN_SECONDS));
}

/// The shorter way round.
Routine OpeningMovieScene::TurnProc(Pose next, float seconds) {
    const float startAngle = next.angle + std::remainder(pose.angle - next.angle, 360.0f);
    const auto startTurned = float(pose.isOnItsSide), endTurned = float(next.isOnItsSide);
    pose = next;
    for (float left = seconds; left > 0; left -= Clock().DeltaTime()) {
        const float part = left / seconds;
        Show(next.angle + (startAngle - next.angle) * part, endTurned + (startTurned - endTurned) * part);
        co_yield NextFrame;
    }
    Show(next.angle, endTurned);
}

/// Turned by 1, it is as wide as the screen is high.
void OpeningMovieScene::Show(float angle, float turned) {
    const Vector2 screen = sceneObject->GetTransform().LocalRect().size;
    for (Transform* const turning : {&*targetImageRect, &uiButton->GetTransform()}) {
        turning->localRotation = Quaternion::Euler({0, 0, angle});
        turning->SetSize(screen + (Vector2{screen.y, screen.x} - screen) * turned);
    }
}

void OpeningMovieScene::TapSkipButton() {
    constexpr std::int64_t SKIP_POSSIBLE_TIME = 84'700'000;
    const SceneRoot& root = *SceneRoot::Instance();
    if (IsSceneEnable() && !root.IsOpenSceneNow() && !root.IsCloseSceneNow() && !isSkip &&
        moviePlayer->GetStatus() == MoviePlayer::Status::Playing && moviePlayer->GetTime() <= SKIP_POSSIBLE_TIME)
        StartCoroutine(SkipProc());
}

/// The film waits for the answer.
Routine OpeningMovieScene::SkipProc() {
    SoundPlayer& sound = *GeneralRoot::Instance()->SysSoundPlayer();
    moviePlayer->Pause(true);
    sound.PauseSound(soundIndex, false);
    TurnTo({}, true);
    const Question sure = Question::YesNo(Localized("CMN_0803"));
    co_yield sure;
    isSkip = sure.IsYes();
    if (isSkip)
        co_return;
    orientation = Orientation::Unknown; // as the device is held now
    moviePlayer->Pause(false);
    GeneralRoot::Instance()->SysSoundPlayer()->ResumeSound(soundIndex);
}

void OpeningMovieScene::Dispose() {
    finishEvent = {};
    GeneralRoot::Instance()->SysSoundPlayer()->StopSound(soundIndex, false);
    soundIndex = -1;
    GeneralRoot::Instance()->ResumeBgm();
    GeneralRoot::Instance()->UITapEffect()->SetDisplay(true);
    ScreenHolders::Instance()->storyDemoHolder->DisposeAssetBundle();
    SceneBase::Dispose();
}
