#pragma once

#include "engine/assets/DataAsset.hpp"
#include "engine/records/EnumNames.hpp"

/// A moment of a battle at which something can be explained.
enum class GuideMoment {
    Nothing,
    // As the battle's interface tells them: those of BattleManager::TutorialMessage, in the same order
    EnterCosmoOut,
    ExitPlayerActionAnnounceIn,
    ExitMarrowfallCaptionIn,
    EnterEnemySkillAnnouncePlay,
    // As the battle goes
    Entry,
    Command,
    HitDamage,
    KO,
    TurnEnd,
    BeforeResult
};

/// What of the battle's interface an explanation is about.
enum class GuideTarget {
    Nothing,
    Skills,
    DeepBreath,
    Supporters,
    Waiting,
    Fighter,
    Opponent,
    Action, // the plate that announces the player's
    Damage, // the number of his blow
    Effects // the plates that say what the opponent's skill has changed
};

/// A battle from which a player learns: what each side is dealt is fixed, luck has no part in it, and now and then it
/// waits until something is explained.
struct GuidedBattle {
    enum class Side { Any, Player, Enemy };

    struct Explanation {
        std::int32_t id = 0; // its text is "LES_<id>"
        Named<GuideMoment> at;
        std::int32_t turn = 0; // 0: whichever it is
        Named<Side> by;        // who acts at that moment
        Named<GuideTarget> shows;
        FIELDS(id, at, turn, by, shows)
    };
    /// Six letters each.
    struct Hand {
        std::string player, enemy;
        FIELDS(player, enemy)
    };

    std::int32_t modeParam = 0; // of the setting
    std::int32_t storyId = -1;  // -1: any
    Hand dealt;                 // one after the other, from the first turn on; or
    std::vector<Hand> hands;    // turn by turn; after that everything is as in other battles
    /// From this turn on the player's attacks are critical; no longer, if he is the last to act in it.
    std::int32_t criticalTurn = 0;
    std::int32_t dodgedTurn = 0; // in which they always are that
    std::int32_t tiedTurn = 0;   // in which all skills are equally fast, so that the gauge decides
    bool isGaugeWon = false;
    std::int32_t lastTurn = 0; // it ends there undecided; 0: it goes on
    std::vector<Explanation> explanations;
    FIELDS(modeParam, storyId, dealt, hands, criticalTurn, dodgedTurn, tiedTurn, isGaugeWon, lastTurn, explanations)
};

class GuidedBattles : public DataAsset {
public:
    std::vector<GuidedBattle> battles;
    FIELDS(battles)
};
