#include "scenes/tour/TourBattle.hpp"

#include "battle/BattleManager.hpp"
#include "engine/core/FrameClock.hpp"

namespace {

TeamInfo MakeTeam(std::int32_t firstCharacter, std::int32_t seed) {
    TeamInfo team{.randomSeed = seed};
    for (std::int32_t id = firstCharacter; id < firstCharacter + 3; id++)
        team.battleCharacters.emplace_back(id, -1, CharacterMasterProxy::Growth{.level = 20}, true);
    return team;
}

}

void TourBattle::SetUpScene() {
    TourPage::SetUpScene();
    BattleManager& battle = Instantiate(Template<BattleManager>{"Battle"}, GetGameObject());
    const int seed = Clock().Frame();
    battle.SetBattleSetting({.playerTeam = MakeTeam(1, seed),
                             .enemyTeam = MakeTeam(4, seed + 1),
                             .spec = {.lastTurn = -1, .timeLimit = -1, .supplyCosmo = 4}});
    battle.StartCoroutine(BeginProc(&battle));
    cards = &Instantiate(Template<BattleCards>{"BattleCards"}, *sceneObject);
}

Routine TourBattle::BeginProc(Ref<BattleManager> battle) {
    co_yield battle->Initialize();
    battle->StartBattleFlow();
}
