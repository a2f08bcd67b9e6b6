#include "shell/downloads/NvAssetBundleManager.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/Claim.hpp"
#include "engine/device/Device.hpp"
#include "engine/text/AddPart.hpp"
#include "engine/text/Ascii.hpp"
#include "requests/HttpCode.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/LoadingView.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>
#include <array>

namespace {

/// Each further bit of a number leaves one of the wishes out; the last asks for an enciphered variant.
std::vector<std::string> VariantsOf(const std::array<std::string, 3>& wishes) {
    constexpr unsigned CRYPTO = 8, COUNT = 16;
    std::vector<std::string> variants;
    for (unsigned left = 0; left < COUNT; left++) {
        std::string variant;
        for (unsigned i = 0; i < wishes.size(); i++)
            if ((left >> i & 1) == 0)
                AddPart(variant, "-", wishes[i]);
        if (left & CRYPTO)
            AddPart(variant, "-", "crypto");
        if (!variant.empty())
            variants.push_back(variant);
    }
    return variants;
}

}

Ref<NvAssetBundleManager> NvAssetBundleManager::Instance() {
    const Ref<AssetBundleManager> manager = AssetBundleManager::Instance();
    return manager ? manager->As<NvAssetBundleManager>() : nullptr;
}

void NvAssetBundleManager::SetLanguage(Language value) {
    language = value;
    ApplyVariants();
}

void NvAssetBundleManager::SetQuality(QualityKind value) {
    quality = value;
    ApplyVariants();
}

void NvAssetBundleManager::ApplyVariants() {
    SetVariants(VariantsOf({quality == QualityKind::Quality ? "hd" : "sd", Languages::Of(language).code,
                            voiceLanguage == VoiceLanguageKind::Japanese ? "voice_jpn" : "voice_eng"}));
}

void NvAssetBundleManager::Initialize(Callback onFinished) {
    CleanAllAssetBundle();
    SetBaseURL(NetworkConfig::Instance()->AssetBundleURL());
    const Saved::Common& options = Saves().common;
    language = options.GetOther().viewLanguage_;
    const Language voice = options.GetOther().voiceLanguage_;
    voiceLanguage = voice == Language::None       ? VoiceLanguageKind::None
                    : voice == Language::Japanese ? VoiceLanguageKind::Japanese
                                                  : VoiceLanguageKind::English;
    quality = QualityKind(options.GetScreen()._charaIllustQuarity_);
    ApplyVariants();
    LoadRootManifest(std::move(onFinished));
}

RoutineHandle NvAssetBundleManager::LoadAllAssetBundles(Callback onFinished) {
    RoutineHandle download = AssetBundleManager::LoadAllAssetBundles(std::move(onFinished));
    StartCoroutine(StayAwakeProc(download));
    return download;
}

Routine NvAssetBundleManager::StayAwakeProc(RoutineHandle download) {
    const Claim awake(Application::Current().GetDevice().wakeHolds);
    co_yield download;
}

std::string NvAssetBundleManager::GetErrorCode(const std::string& assetBundleName, const Download& www,
                                               const std::string& error) const {
    constexpr std::size_t DIGITS = 6;
    constexpr std::array<std::pair<const char*, const char*>, 4> KNOWN{{{kDownloadTimeoutErrorMessage, "-9001"},
                                                                        {kDownloadDiskFullErrorMessage, "-9004"},
                                                                        {kCrcErrorMessage, "-9002"},
                                                                        {"already loaded", "-9003"}}};
    const std::string code = "AB" + ToUpper(GetFileNameFromAssetBundleName(assetBundleName).substr(0, DIGITS));
    for (const auto& [text, number] : KNOWN)
        if (ToLower(error).find(ToLower(text)) != error.npos)
            return code + number;
    const int status = www && www->IsDone() ? FailureCodeOf(*www) : 0;
    return status == 0 ? code : code + Format("-{0:0000}", {std::int64_t(status)});
}

Routine NvAssetBundleManager::TellDiskFull(std::string code) {
    const Question told = Question::Error(Localized("GEN_0300", {code}), Localized("GEN_0302"));
    co_yield told;
    if (told.IsAnswered())
        Application::Current().GetDevice().wantsToQuit = true;
}

Routine NvAssetBundleManager::DownloadError(Failure failure, Callback retry) {
    const std::string code = GetErrorCode(failure.assetBundleName, failure.www, failure.error);
    if (failure.error == kDownloadDiskFullErrorMessage) {
        co_yield TellDiskFull(code);
        if (!Application::Current().GetDevice().wantsToQuit && !SceneRoot::Instance()->IsForceTitleBack())
            retry();
        co_return;
    }
    const char* const reason = failure.error == kNotStoredErrorMessage ? "GEN_0310" : "GEN_0301";
    const Question again = Question::Retry(Localized(reason, {code}));
    co_yield again;                                // after somebody else's error
    if (SceneRoot::Instance()->IsForceTitleBack()) // the start loads anew
        co_return;
    if (again.IsYes() || !again.IsAnswered()) // a later error has taken its place
        co_return retry();
    CleanAllAssetBundle();
    SceneRoot::Instance()->ForceTitleBack();
}

// The loading overlay, and its gauge

std::shared_ptr<void> NvAssetBundleManager::ShowLoading(bool isDownload) {
    return std::make_shared<LoadingView>(true, isDownload);
}

void NvAssetBundleManager::ProgressStart() {
    GeneralRoot::Instance()->GetUILoading()->GageInitialize();
}

void NvAssetBundleManager::ProgressUpdate() {
    GeneralRoot::Instance()->GetUILoading()->SetupDLGage(Progress());
}

void NvAssetBundleManager::ProgressFinished() {
    GeneralRoot::Instance()->GetUILoading()->GageFinish(false);
}
