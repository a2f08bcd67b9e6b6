#include "hud/TurnViewManager.hpp"

#include "battle/BattleManager.hpp"

void TurnWord::Show(std::int32_t turn, bool isLast) const {
    finalWord->GetGameObject().SetActive(isLast);
    for (GameObject* const part : {&word->GetGameObject(), &number->GetGameObject()})
        part->SetActive(turn > 0 && !isLast);
    number->SetValue(turn);
}

void TurnViewManager::Start() {
    number = &AddStates(turnWord->number->GetGameObject(), "HudMark");
    finalWord = &AddStates(turnWord->finalWord->GetGameObject(), "HudMark");
}

void TurnViewManager::Update() {
    if (!BattleManager::IsExist() || BattleManager::Instance()->currentTurn == shownTurn)
        return;
    const BattleManager& battle = *BattleManager::Instance();
    const bool isShown = std::exchange(shownTurn, battle.currentTurn) > 0;
    StopAllCoroutines();
    StartCoroutine(Change(isShown, shownTurn > 0 && battle.isLastTurn()));
}

Routine TurnViewManager::Change(bool isShown, bool isLast) {
    if (isShown) {
        number->Play("B_Hud_NotChange_Out", true);
        while (number->AnimatorIsPlaying())
            co_yield NextFrame;
    }
    turnWord->Show(shownTurn, isLast);
    (isLast ? finalWord : number)->Play("B_Hud_NotChange_In", true);
}
