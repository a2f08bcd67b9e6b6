#include "battle/sound/BattleSoundPlayer.hpp"

#include "battle/BattleManager.hpp"

void BattleSoundPlayer::Start() {
    SoundPlayer::Start();
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow | EventParam::Pause,
                                                         EventPriority::Middle);
}

void BattleSoundPlayer::OnDestroy() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->UnregisterEventListener(*this);
    SoundPlayer::OnDestroy();
}

void BattleSoundPlayer::OnReceiveEvent(const EventParam& param) {
    if (param.type == EventParam::Flow)
        canPlay = param.flow != FlowRole::Restore;
    if (param.type != EventParam::Pause)
        return;
    isPaused = (param.afterPauseFlag & PauseCharacter) == PauseCharacter;
    if (isPaused)
        PauseSound();
    else
        ResumeSound();
}

void BattleSoundPlayer::ProcessApplicationPause(bool isPause) {
    if (!isPaused)
        SoundPlayer::ProcessApplicationPause(isPause);
}

int BattleSoundPlayer::PlaySound(const std::string& cueSheetName, int cueId, bool isVoice, std::uint32_t customId,
                                 bool androidUseLowLatencyVoicePool) {
    return canPlay ? SoundPlayer::PlaySound(cueSheetName, cueId, isVoice, customId, androidUseLowLatencyVoicePool) : -1;
}
