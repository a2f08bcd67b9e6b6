#include "scenes/equipment/EquipmentRoom.hpp"

#include "data/ItemParameter.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "scenes/equipment/EquipListAndSale.hpp"
#include "shell/dialogs/Question.hpp"

bool EquipmentRoom::IsFull() {
    constexpr std::int32_t PIECES = master::ItemCategory::EQUIPMENT, ANY = 0;
    return ItemParameter::ItemCount(PIECES, ANY) >= ItemParameter::GetItemCountLimit(PIECES, ANY);
}

Routine EquipmentRoom::AskToMakeRoom() {
    const Question room = Question::In([](CommonDialog& dialog) {
        dialog.SetWarining();
        dialog.Setting("STR_0354");
        dialog.SetupLeftButton(Localized("CMN_0100"));
        dialog.SetupRightButton(Localized("CMN_0140"));
    });
    co_yield room;
    if (room.IsYes())
        co_yield GoTo(EquipListAndSale::TAG);
}
