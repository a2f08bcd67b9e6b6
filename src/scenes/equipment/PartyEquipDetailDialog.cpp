#include "scenes/equipment/PartyEquipDetailDialog.hpp"

#include "protocol/api/Parties.hpp"

#include <algorithm>

void PartyEquipDetailDialog::Setting(const std::vector<Zephyk::Api::BattleCharacterInfo>& party) {
    for (std::size_t place = 0; place < NodeArray.size(); place++) {
        const auto member = place < party.size() ? party[place] : Zephyk::Api::BattleCharacterInfo{.characterId = -1};
        std::vector<EquipFunction::EquipItem> pieces;
        for (const auto& worn : member.equipmentInfoList)
            pieces.emplace_back(worn);
        NodeArray[place]->Setting(member.characterId, member.charaRank, member.charaLevel, pieces);
    }
}
