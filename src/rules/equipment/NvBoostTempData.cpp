#include "rules/equipment/NvBoostTempData.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/player/UserData.hpp"
#include "rules/equipment/BoostFunction.hpp"

#include <algorithm>

void NvBoostTempData::Init(std::int32_t characterId) {
    unit = Player().unit.GetUnit(characterId);
    if (!unit)
        throw std::invalid_argument("no character of the player: " + std::to_string(characterId));
    character.emplace(*unit);
    SelectClassId = std::int32_t(unit->boost.size());
    SelectPanelIdList.clear();
}

void NvBoostTempData::UpdateCharacter() {
    character->Update();
}

NvBoostTempData::UnitInfo NvBoostTempData::With(const std::vector<std::int32_t>& panels) const {
    UnitInfo grown = *unit;
    grown.boost.at(std::size_t(SelectClassId - 1)).AddReleaseFlag(panels);
    if (std::ranges::count(panels, 0) > 0) {
        const auto spec = ExpectRow<character_spec_master_novir>(CharacterId(), "想定外のキャラID:{0}");
        const auto classes = BoostFunction::GetClassupData(spec->boost_class_up_master_id);
        const auto next = std::int32_t(grown.boost.size()) + 1;
        grown.boost.push_back({.boardId = BoostFunction::GetClassupTable(next, *classes, true)->boost_panel_master_id});
    }
    grown.parameter = CharacterParameterGenerator::Parameter(grown);
    return grown;
}

void NvBoostTempData::Release(const std::vector<std::int32_t>& panels) {
    const std::size_t classes = unit->boost.size();
    *Player().unit.GetUnit(CharacterId()) = With(panels);
    if (unit->boost.size() > classes)
        SelectClassId = std::int32_t(unit->boost.size());
    UpdateCharacter();
}

const NvBoostTempData::UnitInfo::BoostInfo& NvBoostTempData::CurrentInfo() const {
    return unit->boost.at(std::size_t(SelectClassId - 1));
}

bool NvBoostTempData::IsLevelCheck() const {
    return unit->level >= ClassShown().base_unlock_level;
}

bool NvBoostTempData::isRankCheck() const {
    return CharacterParameterGenerator::GetRank(unit.get()) >= ClassShown().base_unlock_rank;
}

boost_class_up_master::Table NvBoostTempData::ClassShown() const {
    const auto spec = ExpectRow<character_spec_master_novir>(CharacterId(), "想定外のキャラID:{0}");
    return *BoostFunction::GetClassupTable(SelectClassId,
                                           *BoostFunction::GetClassupData(spec->boost_class_up_master_id), true);
}
