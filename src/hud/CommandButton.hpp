#pragma once

#include "hud/HudButton.hpp"

class CommandLauncher;

/// A command of the player's side: a skill, a change, a support or the charge. Whether it can be given only the
/// launcher knows. The first one that is tapped in a turn holds, and dims all others.
class CommandButton : public HudButton {
public:
    CommandType command = CommandType::Charge;
    std::int32_t argument = 0; // the cosmo type, or the position of who waits
    Ref<Image> toneDown;       // lies over a button that can't be used
    Maybe<Image> ready;        // pulses while it can be chosen
    FIELDS_OF(HudButton, command, argument, toneDown, ready)

    void Awake() override;
    void Start() override;
    void Update() override;
    void OnReceiveEvent(const EventParam& param) override;

    /// Whether the state of the side allows it.
    bool IsUsable() const;

private:
    static CommandLauncher& Launcher();
    bool CanPress() const override;
    void OnChosen() override;
    void Act() override;
    void OnLongPress();
    void TellWhyNever();

    bool isOpen = false;   // the time to choose
    bool isChosen = false; // this command
    bool hasChosen = false;
};
