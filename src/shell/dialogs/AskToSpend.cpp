#include "shell/dialogs/AskToSpend.hpp"

#include "data/ItemParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/util/Utility.hpp"

Question AskToSpend(const Spending& spending) {
    return Question::In<ItemConfirmationDialog>([spending](ItemConfirmationDialog& dialog) {
        const auto& [type, id, cost, title, message, yes, no] = spending;
        const bool isStones = type == master::ItemCategory::STONE;
        const std::string name = ItemParameter::GetItemName(type, id);
        dialog.Setup(title, message,
                     {isStones ? Localized("CMN_0300") : Localized("CMN_0302", {name}), Utility::NumberText(cost)},
                     {isStones ? Localized("CMN_0301") : Localized("CMN_0303", {name}),
                      Utility::NumberText(ItemParameter::GetItemNum(type, id))});
        dialog.SetupButtonText(yes, no);
    });
}
