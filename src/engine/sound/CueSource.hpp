#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/sound/Sound.hpp"

/// Where an object's sounds come from. Each cue takes over the settings when it starts, and again when it is updated.
class CueSource : public ToolkitComponent {
public:
    FIELDS(androidUseLowLatencyVoicePool)

    bool androidUseLowLatencyVoicePool = false; // for a device that has one
    PlaySettings settings;

    /// `Sound::NO_PLAYBACK` when there is no such sheet or cue.
    PlaybackId Play(const std::string& cueSheetName, int cueId, std::int64_t startMilliseconds = 0);

    // All that the source plays
    void UpdateAll();
    void PauseAll(bool isPaused);
    bool IsPlaying() const;

    void OnDestroy() override;

private:
    std::vector<PlaybackId> playing; // some may be over
};
