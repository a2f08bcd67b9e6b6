#include "scenes/equipment/EquipChangeConfirmDialog.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/ItemParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <algorithm>

namespace {

SCharacterParameter BonusOf(const Mirror::Equips& pieces) {
    SCharacterParameter sum;
    for (const std::int64_t id : pieces)
        if (id >= 0)
            sum.ModifyBasicStatus(CharacterParameterGenerator::GetEquipStatusUp(id), std::plus<>());
    return sum;
}

}

void EquipChangeConfirmDialog::Setting(std::int64_t id, const Mirror::Equips& past, const Mirror::Equips& next) {
    const bool isPutOn = std::ranges::count(next, id) > 0;
    const EquipFunction::EquipItem& piece = EquipFunction::GetEquipItem(id);
    EquipIcon->Setting(piece.equipId);
    EquipIcon->ViewAbility(int(piece.ability.size()) - 1);
    EquipName->SetText(ItemParameter::GetItemName(master::ItemCategory::EQUIPMENT, piece.equipId));
    ChangeLabel->UpdateLocalize(isPutOn ? "EQM_2200" : "EQM_2400");
    Effects->Setting(piece, isPutOn);

    struct Change {
        std::int32_t type, past, next;
    };
    std::vector<Change> changes;
    const SCharacterParameter before = BonusOf(past), after = BonusOf(next);
    for (std::size_t i = 0; i < SCharacterParameter::BASIC_STATUS.size(); i++) {
        const SCharacterParameter::Status status = SCharacterParameter::BASIC_STATUS[i];
        if (before.*status != 0 || after.*status != 0)
            changes.push_back({std::int32_t(i) + 1, before.*status, after.*status});
    }
    rows.Show(Parameter, changes, [](ChangeRow& row, const Change& change) {
        row.Setting(EquipFunction::GetBaseStatusName(change.type), change.past, change.next);
    });
}

void EquipChangeConfirmDialog::OnDecide() {
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_decide);
    Agree();
}
