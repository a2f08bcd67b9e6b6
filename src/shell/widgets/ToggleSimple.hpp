#pragma once

#include "shell/widgets/ButtonExpansion.hpp"

/// Two buttons in one place: a tap on the one that is shown brings the other.
class ToggleSimple : public Component {
public:
    Ref<ButtonExpansion> onButton, offButton; // shown while it is on, and while it is off
    FIELDS(onButton, offButton)

    void Setup(bool value);
    bool IsOn() const { return isOn; }

private:
    void Show(bool value);

    bool isOn = false;
};

/// A part of a screen that a button opens and closes.
class Pulldonw : public Component {
public:
    Ref<GameObject> Content;
    Ref<Image> ButtonImage;
    std::string openSprite, closeSprite; // what the button shows meanwhile
    FIELDS(Content, ButtonImage, openSprite, closeSprite)
    OPERATIONS(OnSelect)

    void Awake() override { Show(false); }
    void OnSelect() { Show(!Content->Active()); }

private:
    void Show(bool isOpen);
};
