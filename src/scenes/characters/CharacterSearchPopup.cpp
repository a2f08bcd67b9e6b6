#include "scenes/characters/CharacterSearchPopup.hpp"

void CharacterSearchPopup::Setup(std::shared_ptr<Param> newResult, bool showAcquisition) {
    result = std::move(newResult);
    param = *result;
    acquisitionParent->SetActive(showAcquisition);
    SetupButton(acquisition.acquiredCharaButton, param.acquisition.exclusionAcquiredChara);
    SetupButton(acquisition.unacquiredCharaButton, param.acquisition.exclusionUnacquiredChara);
    SetupButton(battleStyle.Attack, param.battleStyle.exclusionAttack);
    SetupButton(battleStyle.Defense, param.battleStyle.exclusionDefense);
    SetupButton(battleStyle.Technique, param.battleStyle.exclusionTechnique);
    SetupButton(battleStyle.Balance, param.battleStyle.exclusionBalance);
    SetupButton(attribute.Red, param.attribute.exclusionRed);
    SetupButton(attribute.RedP, param.attribute.exclusionRedPlus);
    SetupButton(attribute.Blu, param.attribute.exclusionBlue);
    SetupButton(attribute.BluP, param.attribute.exclusionBluePlus);
    SetupButton(attribute.Grn, param.attribute.exclusionGreen);
    SetupButton(attribute.GrnP, param.attribute.exclusionGreenPlus);
    SetupButton(attribute.Lgt, param.attribute.exclusionWhite);
    SetupButton(attribute.LgtP, param.attribute.exclusionWhitePlus);
    SetupButton(attribute.Drk, param.attribute.exclusionBlack);
    SetupButton(attribute.DrkP, param.attribute.exclusionBlackPlus);
}

void CharacterSearchPopup::SetupButton(const Button& button, bool& exclusion) {
    button->SetIsEnable(!exclusion);
    button->AddOnClickEvent(Bound(this, [button, &exclusion] {
        exclusion = !exclusion;
        button->SetIsEnable(!exclusion);
    }));
}

void CharacterSearchPopup::OnOk() {
    *result = param;
    Agree();
}
