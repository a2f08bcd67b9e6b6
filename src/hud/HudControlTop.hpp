#pragma once

#include "hud/HudStates.hpp"

/// The groups of the battle's interface, each shown and hidden as one.
enum class HudType {
    Team,
    MainSkill,
    SupportSkill,
    Timer,
    Turn,
    TurnAnnounce,
    SkillAnnounce,
    ActionReady = 9,
    ActionAnnounce,
    CharacterName,
    TechniqueName,
    HitDamage,
    HealthChangeValue,
    Dodge,
    JudgmetGame,
    WaitingAnnounce,
    Communication,
    Cutin,
    Announce,
    Counter,
    SkillDescription = 23,
    ClearConditions,
    ConditionStatus,
    Guide,
    _Num
};

/// The root of a group. It takes touches only while it is shown. Its states are those of the animator "HudView".
class HudControlTop : public Component {
public:
    enum class PlayType { In, Out };

    HudType type = HudType::_Num;
    Maybe<AnimationContller> animationController; // own ones, unless the file says others
    Maybe<CanvasGroup> canvasGroup;
    FIELDS(type, animationController, canvasGroup)

    void MadeUp();
    void Awake() override {
        canvasGroup->blocksRaycasts = false;
        canvasGroup->alpha = 0;
    }

    /// Shows or hides the group by this state. One that is already there ignores the call, and never calls back.
    void Play(PlayType play, const std::string& stateName, Callback onFinish = {});
    bool IsPlaying() const { return state == State::Playing_In || state == State::Playing_Out; }
    /// It comes, or is there.
    bool IsShown() const { return state == State::Playing_In || state == State::Played_In; }
    void SetSpeed(float speed) { animationController->SetSpeed(speed); }

private:
    enum class State { Playing_In, Played_In, Playing_Out, Played_Out };

    Routine WaitForEnd(PlayType play, Callback onFinish);
    void End(PlayType play, const Callback& onFinish);

    State state = State::Played_Out;
};
