#include "rules/characters/NvUnitInfo.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"

std::vector<NvUnitInfo> NvUnitInfo::Convert(const SharedRows<UnitInfo>& units) {
    std::vector<NvUnitInfo> infos;
    for (const UnitInfo& unit : units)
        infos.emplace_back(unit.id);
    return infos;
}

const NvUnitInfo::UnitInfo& NvUnitInfo::info() const {
    if (!info_) {
        const auto owned = Player().unit.GetUnit(id);
        info_ = owned ? *owned : UnitInfo(id, 0, 0);
    }
    return *info_;
}

const CharacterMasterProxy& NvUnitInfo::proxy() const {
    if (!proxy_) {
        const bool isOwned = Player().unit.GetUnit(id) != nullptr;
        proxy_ = isOwned
                     ? CharacterMasterProxy(info())
                     : CharacterMasterProxy(id, -1, {.boostSkills = {{.boardId = 1}}, .passiveLevel = EMPTY_SKILL_LV});
    }
    return *proxy_;
}
