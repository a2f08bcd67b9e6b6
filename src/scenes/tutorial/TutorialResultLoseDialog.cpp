#include "scenes/tutorial/TutorialResultLoseDialog.hpp"

TutorialResultLoseDialog::Way TutorialResultLoseDialog::WayOut(TutorialResultLoseStatus status) {
    constexpr std::array WAYS{Way{"TUT_6001", "CMN_0018", "CharacterListScene"},
                              Way{"TUT_6002", "CMN_0000", "StoryTop"},
                              Way{"TUT_6003", "CMN_0153", "SoulBoostCharacterSelect"},
                              Way{"TUT_6004", "CMN_0151", "CharacterSelect"},
                              Way{"TUT_6005", "CMN_0152", "EquipChange"},
                              Way{"TUT_6006", "CMN_0154", "EquipPowerup"}};
    return WAYS.at(std::size_t(status) - 1);
}

void TutorialResultLoseDialog::Setup(TutorialResultLoseStatus newStatus) {
    status = newStatus;
    const Way way = WayOut(status);
    Setting("TUT_6000", way.textId);
    rightButtonText->UpdateLocalize(way.labelId);
}

Routine TutorialResultLoseDialog::Load() {
    co_yield LosingHelp::Reset(status);
}
