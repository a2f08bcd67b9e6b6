#include "scenes/equipment/NvCharacterEquipNode.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/Parties.hpp"
#include "rules/equipment/BoostFunction.hpp"

#include <algorithm>

void NvCharacterEquipNode::MadeUp() {
    for (const Ref<EquipGeneralIcon>& icon : EquipArray)
        icon->GetGameObject().SetParent(EquipField->GetGameObject());
}

void NvCharacterEquipNode::ShowPresence(bool isThere) {
    NoneLabel->UpdateLocalize("EQM_2100");
    NoneLabel->GetGameObject().SetActive(!isThere);
    EquipField->alpha = isThere ? 1 : 0;
    EquipField->blocksRaycasts = isThere;
}

void NvCharacterEquipNode::Setting(std::int32_t characterId, const std::array<std::int64_t, 6>& pieces) {
    ShowPresence(characterId >= 0);
    CharaIcon->Setting(characterId, true);
    if (const auto unit = Player().unit.GetUnit(characterId))
        CharaIcon->ViewLevel(unit->level);
    for (std::size_t part = 0; part < pieces.size(); part++) {
        const EquipItem& piece = EquipFunction::GetEquipItem(pieces[part]);
        EquipArray[part]->SettingIcon(piece.equipId, 0, piece.ability.size());
    }
}

void NvCharacterEquipNode::Setting(std::int32_t characterId, std::int32_t rank, std::int32_t level,
                                   const std::vector<EquipItem>& pieces) {
    ShowPresence(characterId >= 0);
    const std::int32_t boostRank = characterId < 0 ? 0 : BoostFunction::GetBoostRank(characterId, level);
    CharaIcon->CharacterIcon->Setting(characterId, rank, boostRank, false, false);
    CharaIcon->SetupPartyIcon(false);
    if (characterId < 0)
        return;
    CharaIcon->CharacterIcon->ViewLevel(level, false);
    NoneLabel->UpdateLocalize("EQM_2101");
    NoneLabel->GetGameObject().SetActive(
        std::ranges::none_of(pieces, [](const EquipItem& piece) { return piece.equipId >= 0; }));
    for (std::size_t part = 0; part < EquipArray.size(); part++) {
        EquipItem piece = part < pieces.size() ? pieces[part] : EquipItem();
        while (!piece.ability.empty() && piece.ability.back().ability_id == 0)
            piece.ability.pop_back(); // records may say 0 for a slot that isn't open
        EquipArray[part]->SettingIcon(piece.equipId, 0, piece.ability.size());
        EquipArray[part]->GetGameObject().SetActive(piece.equipId >= 0);
        const Callback tell = Free([piece] { EquipFunction::OpenMultiDetailDialog(piece); });
        EquipArray[part]->SetupClick(tell, tell);
    }
}

void NvCharacterEquipNode::ShowParty(const std::array<Ref<NvCharacterEquipNode>, 6>& places,
                                     const std::vector<Zephyk::Api::BattleCharacterInfo>& party) {
    for (std::size_t place = 0; place < places.size(); place++) {
        const auto member = place < party.size() ? party[place] : Zephyk::Api::BattleCharacterInfo{.characterId = -1};
        std::vector<EquipItem> pieces;
        for (const auto& worn : member.equipmentInfoList)
            pieces.emplace_back(worn);
        places[place]->Setting(member.characterId, member.charaRank, member.charaLevel, pieces);
    }
}

void NvCharacterEquipNode::SetupClick(const CallbackOf<int>& click, const CallbackOf<int>& longPress) {
    for (int part = 0; part < int(EquipArray.size()); part++)
        EquipArray[std::size_t(part)]->SetupClick(Free([click, part] { click(part); }),
                                                  Free([longPress, part] { longPress(part); }));
}

void NvCharacterEquipNode::ShowCursor(int part) {
    for (int i = 0; i < int(EquipArray.size()); i++)
        EquipArray[std::size_t(i)]->IsCursorActive(i == part);
}
