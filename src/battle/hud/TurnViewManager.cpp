#include "battle/hud/TurnViewManager.hpp"

#include "assets/LanguageMasterData.hpp"
#include "battle/BattleManager.hpp"

void TurnViewManager::Update() {
    if (!BattleManager::IsExist() || BattleManager::Instance()->currentTurn == shownTurn)
        return;
    const BattleManager& battle = *BattleManager::Instance();
    shownTurn = battle.currentTurn;
    turnText->SetText(shownTurn == 0        ? ""
                      : battle.isLastTurn() ? LanguageMasterData::GetLocalizeText("BTL_0921")
                                            : LanguageMasterData::GetLocalizeText("BTL_0920", {shownTurn}));
}
