#pragma once

#include "engine/loading/Template.hpp"
#include "scenes/battle/BattleCards.hpp"
#include "scenes/tour/TourPage.hpp"

class BattleManager;

/// Two teams fight, again and again.
class TourBattle : public TourPage {
public:
    void SetUpScene() override;

    Ref<BattleCards> cards;

private:
    static Routine BeginProc(Ref<BattleManager> battle);
};
