#include "shell/widgets/ToggleSimple.hpp"

void ToggleSimple::Setup(bool value) {
    onButton->AddOnClickEvent(Bound(this, [this] { Show(false); }));
    offButton->AddOnClickEvent(Bound(this, [this] { Show(true); }));
    Show(value);
}

void ToggleSimple::Show(bool value) {
    isOn = value;
    onButton->GetGameObject().SetActive(isOn);
    offButton->GetGameObject().SetActive(!isOn);
}

void Pulldonw::Show(bool isOpen) {
    Content->SetActive(isOpen);
    ButtonImage->sprite = isOpen ? openSprite : closeSprite;
}
