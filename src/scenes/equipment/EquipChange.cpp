#include "scenes/equipment/EquipChange.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/equipment/EquipChangeSelect.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

void EquipChangePartyNode::UpdateItem(int index) {
    Mirror::Party::PartyInfo party = Player().party.partyInfo.at(std::size_t(index));
    party.Initialize();
    PartyName->SetText(party.Name());
    TotalPower->SetText(Utility::NumberText(party.power));
    for (std::size_t place = 0; place < Members.size(); place++) {
        const std::int32_t id = party.characters[place].characterId;
        const Mirror::Equips pieces = party.characters[place].equips;
        Members[place]->Setting(id, pieces);
        Members[place]->CharaIcon->Click(Free([id] { CharacterDetailed::Open(id); }));
        Members[place]->SetupClick(
            Free([place](int part) {
                TapTo<EquipChangeSelect>([place, part](EquipChangeSelect& scene) { scene.Setting(int(place), part); });
            }),
            Free([pieces](int part) {
                if (pieces[std::size_t(part)] >= 0)
                    EquipFunction::OpenOwnDetailDialog(pieces[std::size_t(part)]);
            }));
    }
}

Routine EquipChange::Load() {
    co_yield EquipFunction::CheckEquipNewItem();
    Party->Setting();
}
