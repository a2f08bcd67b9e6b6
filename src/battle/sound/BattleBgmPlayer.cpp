#include "battle/sound/BattleBgmPlayer.hpp"

#include "assets/data/StageData.hpp"
#include "battle/BattleManager.hpp"
#include "battle/sound/BattleCueSheetManager.hpp"

void BattleBgmPlayer::Start() {
    SoundPlayer::Start();
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow | EventParam::Pause,
                                                         EventPriority::Middle);
}

void BattleBgmPlayer::OnDestroy() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->UnregisterEventListener(*this);
    SoundPlayer::OnDestroy();
}

void BattleBgmPlayer::Setup(const StageData& stage) {
    currentBgmCueSheetName = stage.ambientSoundCueSheet;
    placeCueSheetName = stage.placeCueSheet;
    BattleCueSheetManager::Instance()->Register(placeCueSheetName, false);
    for (const std::string& cueSheet :
         {currentBgmCueSheetName, std::string(resultWinBgmCueSheetName), std::string(resultLoseBgmCueSheetName)})
        BattleCueSheetManager::Instance()->Register(cueSheet, true);
}

/// A draw sounds like a defeat.
void BattleBgmPlayer::OnReceiveEvent(const EventParam& param) {
    if (param.type == EventParam::Pause && (param.afterPauseFlag & PauseCharacter) == PauseCharacter)
        PauseSound(placeIndex, false);
    else if (param.type == EventParam::Pause)
        ResumeSound(placeIndex);
    if (param.flow == FlowRole::Fadein) {
        PlaySound(currentBgmCueSheetName, 0);
        placeIndex = PlaySound(placeCueSheetName, 0);
    }
    if (param.flow == FlowRole::Result || param.flow == FlowRole::Terminate) {
        StopSoundAll(false);
        placeIndex = -1;
    }
    if (param.flow == FlowRole::Result)
        PlaySound(BattleManager::Instance()->battleResult == BattleManager::Result::Win ? resultWinBgmCueSheetName
                                                                                        : resultLoseBgmCueSheetName,
                  0);
}

void BattleBgmPlayer::Hush(bool isHushed) {
    const auto all = [](const Playback&) { return true; };
    isHushed ? PauseSound(all, false) : ResumeSound(all);
}
