#pragma once

#include "scenes/startup/InitialDownload.hpp"
#include "scenes/startup/Tips.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/CommonGage.hpp"

/// Downloads data while the player reads tips: each tap shows another one. It closes itself.
class DownloadScreen : public SceneBase {
public:
    Ref<CommonGage> playerGage;
    Ref<TextExpansion> progressText, tipsTitle, tipsText;
    Ref<ButtonExpansion> touch; // the whole screen
    FIELDS_OF(SceneBase, playerGage, progressText, tipsTitle, tipsText, touch)
    OPERATIONS(UpdateTips)

    void UpdateTips();
    void BeforeLoad(Callback loadEvent) override;

protected:
    void DoneStart() override;
    virtual Routine DLProc() = 0;

    // Each moves the gauge on by its share.
    Routine MasterProc(float share);
    /// Loads all that the player's screens need, out of sight.
    Routine TitleLoadProc(float share);
    Routine WaitForAssets(std::vector<Answer> loaded, float share);

private:
    Routine Loading();
    void UpdateGage(float rate);

    Tips tips{Tips::Screen::Download};
    float doneRate = 0; // where the present part has begun
};

/// Brings what is needed first, and leads into the game.
class InitialAssetDownload : public DownloadScreen {
public:
    static constexpr const char* TAG = "InitialAssetDownload";

    using SceneBase::Setting;
    void Setting(InitialDownload download) { missing = std::move(download); }

protected:
    Routine DLProc() override;

private:
    InitialDownload missing;
};

/// Brings all data of the game onto the device.
class AllAssetBundleDownloader : public DownloadScreen {
public:
    static constexpr const char* TAG = "AllAssetBundleDownloader";

    /// The game goes on from here.
    void SetInitLoad() { isInitLoad = true; }

protected:
    Routine DLProc() override;

private:
    bool isInitLoad = false;
};
