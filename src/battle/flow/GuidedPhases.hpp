#pragma once

#include "battle/flow/CommandPhases.hpp"
#include "battle/flow/StandbyPhases.hpp"
#include "engine/assets/DataAsset.hpp"

/// A battle that explains itself. Both sides get their cosmos in a fixed order, and nothing is left to chance, so that
/// it goes as its guide says.
struct BattleLesson {
    std::int32_t storyId = -1;
    std::string playerCosmos, enemyCosmos; // a letter each
    std::vector<std::string> texts;        // what the guide says before the player chooses, turn by turn
    std::int32_t dodgedTurn = 0;           // in which nothing that the player does hits
    std::int32_t criticalTurn = 0;         // from which every blow of his is critical
    std::int32_t guidedTurns = 0;          // after which it is a battle like any other; 0: never
    FIELDS(storyId, playerCosmos, enemyCosmos, texts, dodgedTurn, criticalTurn, guidedTurns)
};

/// Those of the story, and the first two battles of a new player.
class BattleLessons : public DataAsset {
public:
    BattleLesson first, second;
    std::vector<BattleLesson> lessons;
    FIELDS(first, second, lessons)

    /// Throws when nobody has written one for the battle.
    static BattleLesson Of(const BattleSetting& setting);
};

class Flow_StandbyBegin_Guided : public Flow_StandbyBegin {
public:
    explicit Flow_StandbyBegin_Guided(BattleLesson lesson) : lesson(std::move(lesson)) {}
    void OnStart(BattleManager& mgr) override;

private:
    void Begin(const BattleManager& mgr);
    void End(const BattleManager& mgr);

    BattleLesson lesson;
    std::array<std::vector<CosmoType>, 2> ownLibraries; // what both sides would have drawn from
};

class Flow_CommandPhase_Guided : public Flow_CommandPhase {
public:
    explicit Flow_CommandPhase_Guided(std::vector<std::string> texts) : texts(std::move(texts)) {}
    Routine OnUpdate(Ref<BattleManager> mgr) override;

private:
    std::vector<std::string> texts;
};
