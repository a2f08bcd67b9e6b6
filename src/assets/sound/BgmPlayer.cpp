#include "assets/sound/BgmPlayer.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "engine/Application.hpp"
#include "engine/sound/Sound.hpp"

namespace {

bool InterruptsTitle(BgmState state) {
    return state == BgmState::Matching || state == BgmState::Gacha;
}

}

std::string BgmPlayer::CueSheetOf(BgmState state) {
    switch (state) {
    case BgmState::Title:
        return "bgm_title";
    case BgmState::GachaProduction:
        return "bgm_gacha_movie";
    case BgmState::BattleResult_Win:
        return "bgm_result_win";
    case BgmState::BattleResult_Lose:
        return "bgm_result_lose";
    case BgmState::Menu:
        return "bgm_home";
    case BgmState::Story:
        return "bgm_mode_senki";
    case BgmState::Result:
        return "bgm_result_loop";
    default:
        return "";
    }
}

bool BgmPlayer::IsTemporary(BgmState state) {
    return state > BgmState::Title && state != BgmState::Menu;
}

/// Compared with what was asked for last, since what plays follows later.
void BgmPlayer::PlayBgm(BgmState state) {
    if (state == BgmState::Skip || state == wantedState)
        return;
    wantedState = state;
    StartCoroutine(PlaySoundProc(state, ++requests));
}

Routine BgmPlayer::PlaySoundProc(BgmState state, int request) {
    constexpr Seconds UNTIL_CLEAN_UP{1};
    StopCurrent(state);
    co_yield NextFrame;
    if (requests != request)
        co_return; // the newer one does the rest
    bgmState = state;
    if (IsTemporary(state))
        co_yield LoadMenuBgm(state, false);
    else
        co_yield CueSheetWrapper::PrepareMusic(CueSheetOf(state));
    co_yield NextFrame;
    if (requests == request)
        PlayNext();
    do
        co_yield UNTIL_CLEAN_UP;
    while (DisposeUnused());
}

void BgmPlayer::StopCurrent(BgmState next) {
    if (bgmState == BgmState::Title && InterruptsTitle(next) && resumeBgmId == -1) {
        resumeBgmId = std::exchange(playBackBgmId, -1);
        soundPlayer->PauseSound(resumeBgmId, false);
        return;
    }
    soundPlayer->StopSound(std::exchange(playBackBgmId, -1), false);
    if (next != BgmState::Title && !InterruptsTitle(next))
        soundPlayer->StopSound(std::exchange(resumeBgmId, -1), false);
}

void BgmPlayer::PlayNext() {
    if (bgmState == BgmState::Title && resumeBgmId != -1) {
        playBackBgmId = std::exchange(resumeBgmId, -1);
        soundPlayer->ResumeSound(playBackBgmId);
        return;
    }
    const std::string cueSheet = CueSheetOf(bgmState);
    if (!cueSheet.empty())
        playBackBgmId = soundPlayer->PlaySound(cueSheet, 0);
}

/// A music that can't be had stays silent.
Routine BgmPlayer::LoadMenuBgm(BgmState state, bool isAcbOnly) {
    const std::string cueSheet = CueSheetOf(state);
    if (cueSheet.empty())
        co_return;
    co_yield AssetHolderRoot::Instance()->AddCueSheetProc(cueSheet, !isAcbOnly);
    loaded.insert(state);
}

void BgmPlayer::DisposeMenuBgm(BgmState state) {
    if (const std::string cueSheet = CueSheetOf(state); !cueSheet.empty())
        CueSheetWrapper::UnregisterCueSheet(cueSheet);
    loaded.erase(state);
}

bool BgmPlayer::DisposeUnused() {
    bool isWaiting = false;
    std::set<BgmState> unused = loaded;
    unused.insert({BgmState::Title, BgmState::Menu});
    for (const BgmState state : unused) {
        const bool isPaused = state == BgmState::Title && resumeBgmId != -1;
        if (state == wantedState || state == bgmState || isPaused)
            continue;
        if (soundPlayer->IsPlaying(CueSheetOf(state)))
            isWaiting = true;
        else if (IsTemporary(state))
            DisposeMenuBgm(state);
        else
            Application::Current().GetSound().ForgetWaves(CueSheetOf(state));
    }
    return isWaiting;
}
