#include "scenes/equipment/EquipSaleDialogs.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "rules/characters/CharacterFunction.hpp"

#include <algorithm>

void EquipDisassemblyConfirmation::Setting(const std::vector<ItemParamData>& remains) {
    items.Show(Item, remains, [](ItemIcon& icon, const ItemParamData& item) {
        icon.Setup(item.itemType, item.itemId, item.count, false, true); // a tap tells its name
    });
}

void EquipSelectConfirmationPopup::Setting(std::int64_t id) {
    std::vector<std::pair<std::string, std::string>> names;
    for (const auto& party : Player().party.partyInfo)
        for (const auto& member : party.characters)
            if (std::ranges::count(member.equips, id) > 0)
                names.emplace_back(party.Name(), CharacterFunction::GetCardName(member.characterId));
    wearers.Show(Node, names, [](EquipWearer& line, const auto& name) {
        line.party->SetText(name.first);
        line.chara->SetText(name.second);
    });
}
