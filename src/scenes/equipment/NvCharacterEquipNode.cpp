#include "scenes/equipment/NvCharacterEquipNode.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "rules/equipment/BoostFunction.hpp"

#include <algorithm>

void NvCharacterEquipNode::MadeUp() {
    for (const Ref<EquipGeneralIcon>& icon : EquipArray)
        icon->GetGameObject().SetParent(EquipField->GetGameObject());
}

void NvCharacterEquipNode::ShowPresence(bool isThere) {
    NoneLabel->GetGameObject().SetActive(!isThere);
    EquipField->alpha = isThere ? 1 : 0;
    EquipField->blocksRaycasts = isThere;
}

void NvCharacterEquipNode::ShowPiece(std::size_t part, const EquipItem& piece) {
    EquipArray[part]->SettingIcon(piece.equipId, 0, piece.ability.size());
}

void NvCharacterEquipNode::Setting(std::int32_t characterId, const std::array<std::int64_t, 6>& pieces) {
    ShowPresence(characterId >= 0);
    CharaIcon->Setting(characterId, true);
    if (const auto unit = UserDataRoot::Instance()->userData->unit.GetUnit(characterId))
        CharaIcon->ViewLevel(unit->level);
    for (std::size_t part = 0; part < pieces.size(); part++)
        ShowPiece(part, EquipFunction::GetEquipItem(pieces[part]));
}

void NvCharacterEquipNode::Setting(std::int32_t characterId, std::int32_t rank, std::int32_t level,
                                   const std::vector<EquipItem>& pieces, Callback opened, Callback closed) {
    ShowPresence(characterId >= 0);
    CharaIcon->CharacterIcon->Setting(
        characterId, rank, characterId < 0 ? 0 : BoostFunction::GetBoostRank(characterId, level), false, false);
    CharaIcon->SetupPartyIcon(false);
    if (characterId < 0)
        return;
    CharaIcon->CharacterIcon->ViewLevel(level, false);
    for (std::size_t part = 0; part < EquipArray.size(); part++) {
        const EquipItem piece = part < pieces.size() ? pieces[part] : EquipItem();
        ShowPiece(part, piece);
        const Callback tell = Free([piece, opened, closed] {
            if (piece.equipId < 0)
                return;
            opened();
            EquipFunction::OpenMultiDetailDialog(piece, closed);
        });
        EquipArray[part]->SetupClick(tell, tell);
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
