#include "random/RandomFingers.hpp"
#include "engine/device/Device.hpp"

#include "shell/widgets/ButtonExpansion.hpp"
#include "support/engine/Finger.hpp"

#include <array>
#include <cmath>

namespace {

constexpr int FINGERS = 2;
constexpr int FIRST_ID = 1'000'000; // beside those of other players

}

/// Mostly on a button.
Vector2 RandomFingers::Somewhere() {
    const std::vector<ButtonExpansion*> buttons = game.GetApplication().FindAll<ButtonExpansion>();
    if (!buttons.empty() && Below(4) > 0)
        return Finger::CenterOf(buttons[random() % buttons.size()]->GetGameObject());
    return {static_cast<float>(Below(1080)), static_cast<float>(Below(1920))};
}

std::string RandomFingers::Play() {
    Touches& touches = game.GetApplication().GetDevice().touches;
    const int finger = FIRST_ID + Below(FINGERS);
    switch (Below(6)) {
    case 0:
        touches.Press(finger, Somewhere());
        return "press";
    case 1:
        touches.Release(finger);
        return "release";
    case 2:
        touches.Press(finger, Somewhere());
        game.Run(Below(60));
        touches.Release(finger);
        return "hold";
    case 3:
        Swipe();
        return "swipe";
    case 4:
        SwitchOffUnder();
        return "switch off";
    default:
        LeaveApp();
        return "leave app";
    }
}

void RandomFingers::Swipe() {
    Touches& touches = game.GetApplication().GetDevice().touches;
    std::array<Vector2, FINGERS> places, ways;
    const int fingers = 1 + Below(FINGERS);
    for (int i = 0; i < fingers; i++) {
        places[i] = Somewhere();
        ways[i] = Vector2(static_cast<float>(Below(121) - 60), static_cast<float>(Below(121) - 60));
        touches.Press(FIRST_ID + i, places[i]);
    }
    for (int frame = Below(12); frame >= 0; frame--) {
        game.Run(1);
        for (int i = 0; i < fingers; i++)
            touches.Move(FIRST_ID + i, places[i] += ways[i]);
    }
    for (int i = 0; i < fingers; i++)
        touches.Release(FIRST_ID + i);
}

void RandomFingers::SwitchOffUnder() {
    const std::vector<ButtonExpansion*> buttons = game.GetApplication().FindAll<ButtonExpansion>();
    if (buttons.empty())
        return;
    const Ref<ButtonExpansion> button = buttons[random() % buttons.size()];
    game.GetApplication().GetDevice().touches.Press(FIRST_ID, Finger::CenterOf(button->GetGameObject()));
    game.Run(1 + Below(4));
    const bool isWhole = Below(2) == 0;
    const auto set = [&](bool value) {
        if (button && isWhole)
            button->GetGameObject().SetActive(value);
        else if (button)
            button->SetEnabled(value);
    };
    set(false);
    game.Run(Below(4));
    LetGo();
    set(true);
}

void RandomFingers::LeaveApp() {
    game.GetApplication().Pause(true);
    game.Run(Below(3));
    game.GetApplication().Pause(false);
}

void RandomFingers::LetGo() {
    for (int i = 0; i < FINGERS; i++)
        game.GetApplication().GetDevice().touches.Release(FIRST_ID + i);
    game.Run(2);
}

std::string RandomFingers::Faults() {
    constexpr float ROUNDING = 0.001f;
    std::string faults;
    if (!game.GetApplication().GetDevice().touches.Now().empty())
        faults += " finger-down";
    for (const ButtonExpansion* const button : game.GetApplication().FindAll<ButtonExpansion>()) {
        const std::string name = button->GetGameObject().GetScene().Name() + "/" + button->GetGameObject().Name();
        if (button->IsPress())
            faults += " pressed:" + name;
        if (std::abs(button->GetTransform().localScale.x - 1) > ROUNDING)
            faults += " looks-pressed:" + name;
    }
    for (const ScrollRect* const list : game.GetApplication().FindAll<ScrollRect>())
        if (!list->Enabled())
            faults += " list-stands-still";
    return faults;
}
