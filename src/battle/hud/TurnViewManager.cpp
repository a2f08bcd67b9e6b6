/*
 * Redraws the turn only when its number has changed; shownTurn starts at -1, so turn 0 is drawn
 * too.
 */
#include "battle/hud/TurnViewManager.hpp"

#include "battle/BattleManager.hpp"

void TurnWord::Show(std::int32_t turn, bool isLast) const {
    // The last turn shows finalWord alone, and turn 0 shows nothing.
    finalWord->GetGameObject().SetActive(isLast);
    for (GameObject* const part : {&word->GetGameObject(), &number->GetGameObject()})
        part->SetActive(turn > 0 && !isLast);
    number->SetValue(turn);
}

void TurnViewManager::Update() {
    if (!BattleManager::IsExist() || BattleManager::Instance()->currentTurn == shownTurn)
        return;
    const BattleManager& battle = *BattleManager::Instance();
    shownTurn = battle.currentTurn;
    turnWord->Show(shownTurn, shownTurn > 0 && battle.isLastTurn());
}
