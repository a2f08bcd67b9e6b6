#pragma once

#include "assets/sound/BgmState.hpp"
#include "assets/sound/SoundPlayer.hpp"

#include <set>
#include <string>

/// One music at a time, by state. The title's is only paused while the player looks for an opponent or draws.
class BgmPlayer : public Component {
public:
    Ref<SoundPlayer> soundPlayer;
    FIELDS(soundPlayer)

    void PlayBgm(BgmState state);
    void StopBgm() { PlayBgm(BgmState::None); }
    void PauseBgm() { soundPlayer->PauseSound(playBackBgmId, false); }
    void ResumeBgm() { soundPlayer->ResumeSound(playBackBgmId); }
    /// Of music in blocks.
    void SetNextBlock(int nextIndex) { soundPlayer->SetNextBlockIndex(playBackBgmId, nextIndex); }

    /// What plays, which follows what was asked for a frame later.
    BgmState GetBgmState() const { return bgmState; }
    bool isTempBgm() const { return IsTemporary(bgmState); }

    Routine LoadMenuBgm(BgmState state, bool isAcbOnly);
    void DisposeMenuBgm(BgmState state);

    /// Empty for a state without music.
    static std::string CueSheetOf(BgmState state);
    /// Its music is there only as long as it plays.
    static bool IsTemporary(BgmState state);

private:
    Routine PlaySoundProc(BgmState state, int request);
    void StopCurrent(BgmState next);
    void PlayNext();
    /// Whether one is still in use that will go. Of those that are always there, only the memory goes.
    bool DisposeUnused();

    int requests = 0;
    BgmState wantedState = BgmState::None, bgmState = BgmState::None;
    std::set<BgmState> loaded; // temporary ones
    int playBackBgmId = -1, resumeBgmId = -1;
};
