#pragma once

#include "assets/sound/SoundPlayer.hpp"
#include "battle/EventDispatcher.hpp"

/// Its sounds stand still when the fighters do. While the battle catches up with turns that are over, it is silent.
class BattleSoundPlayer : public SoundPlayer, public IEventListener {
public:
    FIELDS_OF(SoundPlayer)

    void Start() override;
    void OnDestroy() override;
    void OnReceiveEvent(const EventParam& param) override;
    void ProcessApplicationPause(bool isPause) override;
    int PlaySound(const std::string& cueSheetName, int cueId, bool isVoice = false,
                  std::uint32_t customId = NO_CUSTOM_ID, bool androidUseLowLatencyVoicePool = false) override;

private:
    bool canPlay = true;
    bool isPaused = false; // by the battle
};
