#include "hud/TimerViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "hud/HudController.hpp"
#include "hud/HudSound.hpp"

#include <algorithm>

void TimerViewManager::Update() {
    if (!BattleManager::IsExist())
        return;
    const BattleManager& battle = *BattleManager::Instance();
    const JudgmentGameManager& game = *battle.judgmentGameManager;
    const bool isGame = game.isActive();
    gameTime =
        isGame && GetGameObject().Parent()->Get<CanvasGroup>()->alpha > 0 ? gameTime + battle.logicDeltaTime() : 0;
    const std::int32_t seconds =
        std::max(isGame ? std::int32_t(game.timeSettings.limitTime) - std::int32_t(gameTime) : battle.battleTimer(), 0);
    numberText->SetText(std::to_string(seconds));
    alarmEffect->SetEnabled(!isGame && seconds <= alarmTime);
    const bool isChoosing = battle.currentFlowRole() == FlowRole::CommandPhase &&
                            !battle.playerTeam->status->variableTeamStatus.isSelectedCommand;
    if (std::exchange(wasChoosing, isChoosing) && !isChoosing) // the other side may still think
        HudController::PlayIfExists(HudType::Timer, HudController::PlayType::Out);
    // What it begins with isn't a second that has passed.
    const bool isCounting = isGame ? gameTime > 0 : isChoosing;
    const bool hasPassed = std::exchange(shownSeconds, seconds) > seconds;
    if (std::exchange(wasCounting, isCounting) && isCounting && hasPassed)
        PlaySound(SystemSound::Hud_TimeCount);
}
