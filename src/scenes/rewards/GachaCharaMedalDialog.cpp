#include "scenes/rewards/GachaCharaMedalDialog.hpp"

#include "data/ItemParameter.hpp"
#include "engine/text/AddPart.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/util/Utility.hpp"

void GachaCharaMedalDialog::Setup(const std::vector<ItemInsAdd::ChangeItem>& changed) {
    std::string names;
    std::int64_t medals = 0;
    for (const ItemInsAdd::ChangeItem& item : changed) {
        medals += item.addItemNum;
        Guard("rewards", [&] { // what the tables don't know has no name
            AddPart(names, "\n", ItemParameter::GetItemName(item.baseCategory, item.baseItemId));
        });
    }
    dialogText->SetText(names);
    medalNumText->SetText(Utility::NumberText(medals));
    medalImage->Setup(changed.front().category, changed.front().itemId, true);
}
