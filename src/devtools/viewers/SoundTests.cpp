#include "devtools/viewers/SoundTests.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/bundles/AssetBundleManager.hpp"
#include "assets/sound/BgmPlayer.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "engine/Application.hpp"
#include "engine/sound/Sound.hpp"
#include "shell/chrome/GeneralRoot.hpp"

namespace {

enum Cue { Gust = 13, Whirl = 49 };

SoundPlayer& Speaker() {
    return *GeneralRoot::Instance()->SysSoundPlayer();
}

}

Routine GashaSoundTest::Load() {
    for (const char* const sheet : {AB_SE, AB_VO})
        co_yield AssetHolderRoot::Instance()->AddCueSheetProc(sheet, false);
    effects->Show(AB_SE);
    voices->Show(AB_VO);
}

void GashaSoundTest::Dispose() {
    CueSheetWrapper::UnregisterCueSheet(AB_SE);
    CueSheetWrapper::UnregisterCueSheet(AB_VO);
    DeveloperScreen::Dispose();
}

void GashaSoundTest::OnClickSe(int cueId) {
    if (cueId == Gust)
        StartCoroutine(RiseProc());
    else
        Speaker().PlaySound(AB_SE, cueId);
    if (cueId == Whirl)
        StartCoroutine(CutProc(cueId));
}

/// As strong as the wind gets while the player taps.
Routine GashaSoundTest::RiseProc() {
    constexpr int CONTROL = 2, STEPS = 5;
    constexpr Seconds BETWEEN{2};
    for (int step = 0; step <= STEPS; step++) {
        if (step > 0)
            co_yield BETWEEN;
        Speaker().Player()->settings.SetControl(CONTROL, float(step) / STEPS);
        Speaker().PlaySound(AB_SE, Gust);
    }
}

/// It would sound forever.
Routine GashaSoundTest::CutProc(int cueId) {
    constexpr Seconds LONG_ENOUGH{3};
    co_yield LONG_ENOUGH;
    Speaker().StopSoundByCueId(cueId, true);
}

void GashaSoundTest::OnClickVo(int cueId) {
    Speaker().PlaySound(AB_VO, cueId, true);
}

Routine EtcSoundTest::Load() {
    const std::string system = Speaker().SysCueSheetName;
    sheetSelect->options = {system, BgmPlayer::CueSheetOf(BgmState::Menu), BgmPlayer::CueSheetOf(BgmState::Title)};
    if (const auto catalog = AssetBundleManager::Instance()->Catalog()) // those that don't come with the app
        for (const std::string& name : catalog->GetAllAssetBundlesUnique())
            if (AssetBundleUtility::IsStreamingAssetBundle(name) && !name.ends_with(CueSheetWrapper::BankOf("")))
                sheetSelect->options.push_back(name.substr(name.find('/') + 1));
    sheetSelect->SetValue(0);
    co_yield ShowProc(system);
}

Routine EtcSoundTest::ShowProc(std::string sheet) {
    ForgetSheet();
    if (!Application::Current().GetSound().HasCueSheet(sheet)) {
        loadedSheet = sheet;
        co_yield AssetHolderRoot::Instance()->AddCueSheetProc(sheet, false);
    }
    cues->Show(sheet);
}

void EtcSoundTest::OnClickSe(int cueId) {
    Speaker().PlaySound(cues->Sheet(), cueId);
}

/// Music and some effects never end by themselves.
void EtcSoundTest::OnStop() {
    Speaker().StopSoundByCueSheetName(cues->Sheet(), false);
}

void EtcSoundTest::ForgetSheet() {
    Speaker().StopSoundByCueSheetName(cues->Sheet(), true);
    if (!loadedSheet.empty())
        CueSheetWrapper::UnregisterCueSheet(std::exchange(loadedSheet, {}));
}

void EtcSoundTest::Dispose() {
    ForgetSheet();
    DeveloperScreen::Dispose();
}
