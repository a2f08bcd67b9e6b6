#pragma once

#include "battle/EventDispatcher.hpp"
#include "battle/hud/BattleButtonExpansion.hpp"
#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/AnimationContller.hpp"

class CommandLauncher;

/// A command of the player's side: a skill, a change, a support or the charge. Whether it can be given only the
/// launcher knows. The first one that is tapped in a turn holds, and dims all others.
class CommandButton : public Component, public IEventListener {
public:
    CommandType command = CommandType::Charge;
    std::int32_t argument = 0; // the cosmo type, or the position of who waits
    Maybe<BattleButtonExpansion> button;
    Maybe<AnimationContller> animator;
    Ref<Image> toneDown; // lies over a button that can't be used
    FIELDS(command, argument, button, animator, toneDown)

    void MadeUp();
    void Awake() override;
    void Start() override;
    void Update() override;
    void OnReceiveEvent(const EventParam& param) override;

private:
    static CommandLauncher& Launcher();
    bool CanChoose() const;
    void ShowState(const char* state);
    void OnPress();
    void OnClick();
    void OnLongPress();
    Routine Choose();

    bool isOpen = false;   // the time to choose
    bool isChosen = false; // this command
    bool hasChosen = false;
    bool isPaused = false;
};
