#pragma once

#include "shell/widgets/ButtonExpansion.hpp"

/// A switch of two sides. Each side has a button for when it is chosen and one to choose it.
class ToggleGroup : public Component {
public:
    Maybe<AnimationContller> animation;
    Ref<ButtonExpansion> onActiveButton, onEnactiveButton, offActiveButton, offEnactiveButton;
    EventOf<bool> buttonEvent;
    FIELDS(animation, onActiveButton, onEnactiveButton, offActiveButton, offEnactiveButton, buttonEvent)

    void MadeUp();
    void Setup(bool value);
    bool IsOn() const { return isOn; }

private:
    void Choose(bool value);
    void Show();

    bool isOn = true;
};
