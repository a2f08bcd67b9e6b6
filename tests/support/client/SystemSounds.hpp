#pragma once

#include "assets/sound/SoundPlayer.hpp"
#include "shell/chrome/GeneralRoot.hpp"

/// In the last few seconds: the player remembers a sound until it cleans up.
inline bool WasHeard(SystemSound sound) {
    const auto isSame = [sound](const SoundPlayer::Playback& playback) {
        return playback.cueId == static_cast<int>(sound) && playback.atomExPlayback != Sound::NO_PLAYBACK;
    };
    return !GeneralRoot::Instance()->SysSoundPlayer()->FindPlayback(isSame).empty();
}
