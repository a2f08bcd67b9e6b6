#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Lies over the title, and loads all that the player's screens need: the design tables, then what the server knows of
/// the player, whose steps move the gauge.
class TitleLoad : public SceneBase {
public:
    static constexpr const char* TAG = "TitleLoad";

    Ref<CommonGage> playerGage;
    Ref<TextExpansion> progressText;
    FIELDS_OF(SceneBase, playerGage, progressText)

    /// Learns how far the player has come.
    static Routine SyncProc();
    /// Opens over the present screen, and ends when all is there.
    static Routine OpenProc();

    float PlayerProgress() const { return playerGage->GageValue(); }
    /// The scene below shows the progress, and takes the touches.
    void Hide();

    void SetUpScene() override;

protected:
    void DoneStart() override;

private:
    Routine LoadingProc();
    Routine PlayerProc();
    void PlayerProgressUpdate(float rate);
    Routine ProgressUpdating(float target);
    void UpdateGage(float rate);

    RoutineHandle playerProgressProc;
    bool isHidden = false;
};
