#include "battle/sound/BattleBgmPlayer.hpp"

#include "battle/BattleManager.hpp"
#include "battle/sound/BattleCueSheetManager.hpp"

void BattleBgmPlayer::Start() {
    SoundPlayer::Start();
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow, EventPriority::Middle);
}

void BattleBgmPlayer::OnDestroy() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->UnregisterEventListener(*this);
    SoundPlayer::OnDestroy();
}

void BattleBgmPlayer::Setup(const std::string& stageBgmCueSheet) {
    currentBgmCueSheetName = stageBgmCueSheet;
    for (const std::string& cueSheet :
         {stageBgmCueSheet, std::string(resultWinBgmCueSheetName), std::string(resultLoseBgmCueSheetName)})
        BattleCueSheetManager::Instance()->Register(cueSheet, true);
}

/// A draw sounds like a defeat.
void BattleBgmPlayer::OnReceiveEvent(const EventParam& param) {
    if (param.flow == FlowRole::Fadein)
        PlaySound(currentBgmCueSheetName, 0);
    if (param.flow == FlowRole::Result || param.flow == FlowRole::Terminate)
        StopSoundAll(false);
    if (param.flow == FlowRole::Result)
        PlaySound(BattleManager::Instance()->battleResult == BattleManager::Result::Win ? resultWinBgmCueSheetName
                                                                                        : resultLoseBgmCueSheetName,
                  0);
}
