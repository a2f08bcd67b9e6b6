#pragma once

#include "data/player/Tutorial.hpp"
#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"

/// A screen that has something to do once its guide is read, or when it was read before.
class GuidedScreen {
public:
    virtual ~GuidedScreen() = default;
    virtual void OnFinishTutorial() = 0;
};

/// How far a new player has come in the first steps, and which screens have explained themselves. The server keeps
/// both: what it hasn't accepted doesn't count here either.
struct TutorialFunction {
    using State = Mirror::Tutorial::State;

    /// The guides that are shown once. The server numbers them.
    enum class Flag {
        Train = 2,
        Online,
        Blacksmith,
        Equip,
        Sign,
        LvUpChara,
        LvUpSkill,
        CharaBonus,
        Exchange,
        AssistPhrase,
        Mission,
        CharaList,
        EquipList,
        CharaRankUp,
        Honor,
        RankEvent // once for each event
    };

    static State GetState();
    static bool GetFlag(Flag flag);
    static void SetState(State state, Callback stored = {});
    static void SetFlag(Flag flag, Callback stored = {});

    /// Learns all from the server. A step that was taken but not noted, since the game ended just then, is noted now.
    static Routine SyncStateAndFlags();

    /// To the screen on which the player goes on.
    static void GoNext();
    /// Every screen tells that it has started: the player may have something to do or to read there.
    static void OnTriggerSceneDoneStart(const std::string& sceneTag);
};
