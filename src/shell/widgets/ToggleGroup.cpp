#include "shell/widgets/ToggleGroup.hpp"

void ToggleGroup::MadeUp() {
    if (animation)
        return;
    AnimationContller& made = GetGameObject().Add<AnimationContller>();
    Animator& look = GetGameObject().Add<Animator>();
    look.controllerName = "ToggleGroup";
    made.animator = &look;
    animation = &made;
}

void ToggleGroup::Setup(bool value) {
    isOn = value;
    onActiveButton->SetEnabled(false); // they only show the side that is chosen
    offActiveButton->SetEnabled(false);
    onEnactiveButton->AddOnClickEvent(Bound(this, [this] { Choose(true); }));
    offEnactiveButton->AddOnClickEvent(Bound(this, [this] { Choose(false); }));
    Show();
}

void ToggleGroup::Choose(bool value) {
    if (isOn == value)
        return;
    isOn = value;
    Show();
    buttonEvent(isOn);
}

void ToggleGroup::Show() {
    if (animation)
        animation->Play(isOn ? "left_on" : "right_on");
}
