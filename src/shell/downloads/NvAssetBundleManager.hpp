#pragma once

#include "assets/bundles/AssetBundleManager.hpp"
#include "data/texts/LanguageMasterData.hpp"

class Question;

/// What this game wants of the data server: the player's language, voices and quality; a gauge, and a word with the
/// player when a download fails.
class NvAssetBundleManager : public AssetBundleManager {
public:
    enum class QualityKind { Quality, Compact };
    enum class VoiceLanguageKind { None, Japanese, English };

    static Ref<NvAssetBundleManager> Instance();

    NvAssetBundleManager() { ApplyVariants(); }

    // From the next request on.
    void SetLanguage(Language value);
    QualityKind Quality() const { return quality; }
    void SetQuality(QualityKind value);

    /// Closes all bundles, takes over the options, and learns which bundles there are today. The callback doesn't come
    /// when the player returns to the title instead.
    void Initialize(Callback onFinished);
    /// The screen stays on meanwhile.
    RoutineHandle LoadAllAssetBundles(Callback onFinished = {}) override;
    std::shared_ptr<void> ShowLoading(bool isDownload) override;

    /// What the player is told, such as "AB1F0C9A-1503". An empty name stands for the catalogue.
    std::string GetErrorCode(const std::string& assetBundleName, const Download& www = nullptr,
                             const std::string& error = "") const;

    /// There is no room for what was downloaded: the player frees some, and starts the game again.
    static Routine TellDiskFull(std::string code);

protected:
    Routine DownloadError(Failure failure, Callback retry) override;
    void ProgressStart() override;
    void ProgressUpdate() override;
    void ProgressFinished() override;

private:
    void ApplyVariants();
    Routine StayAwakeProc(RoutineHandle download);

    Language language = Language::Japanese;
    VoiceLanguageKind voiceLanguage = VoiceLanguageKind::Japanese;
    QualityKind quality = QualityKind::Quality;
};
