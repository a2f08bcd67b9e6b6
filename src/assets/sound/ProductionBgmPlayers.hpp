#pragma once

#include "assets/sound/SoundPlayer.hpp"

/// The music of a short film of the story.
class DemoProductionBgmPlayer : public SoundPlayer {
public:
    FIELDS_OF(SoundPlayer)

    void Setup(const std::string& cueSheetName) { currentBgmCueSheetName = cueSheetName; }
    void Play() { playbackId = PlaySound(currentBgmCueSheetName, 0); }
    bool IsPlayingBGM() const { return IsPlaying(playbackId); }

private:
    std::string currentBgmCueSheetName;
    int playbackId = -1;
};

/// The music of draws, whose blocks follow the film. Its sheet must be on the device. In the game BgmPlayer plays it,
/// since its last block goes on behind the film's screen.
class GachaBgmPlayer : public SoundPlayer {
public:
    static constexpr const char* SHEET = "bgm_gacha_movie";

    FIELDS_OF(SoundPlayer)

    void Initialize();
    void OnDestroy() override;
    /// From its beginning.
    void Play();
    void Stop() { StopSoundAll(false); }
    void SetNextBlockIndex(int index) { SoundPlayer::SetNextBlockIndex(playbackId, index); }

private:
    int playbackId = -1;
};
