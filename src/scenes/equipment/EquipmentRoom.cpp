#include "scenes/equipment/EquipmentRoom.hpp"

#include "data/ItemCategory.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "scenes/equipment/EquipListAndSale.hpp"
#include "shell/dialogs/Question.hpp"

bool EquipmentRoom::IsFull() {
    const Mirror::OwnItemInfo& items = UserDataRoot::Instance()->userData->item;
    return std::int64_t(items.equipItems.size() + items.unknownEquipItemIds.size()) >=
           ItemParameter::GetItemCountLimit(master::ItemCategory::EQUIPMENT, 0);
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
        ChangeTo(EquipListAndSale::TAG);
}
