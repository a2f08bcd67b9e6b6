#pragma once

#include "data/master/BoostGroup.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"

#include <optional>

/// The character whose boost boards are open, and what is selected there.
class NvBoostTempData : public SingletonComponent<NvBoostTempData> {
public:
    using UnitInfo = Mirror::UserUnit::UnitInfo;
    FIELDS()

    /// The player must own the character. Its present class is shown first.
    void Init(std::int32_t characterId);
    /// After panels were released.
    void UpdateCharacter();
    /// The character with these panels of the board that is shown. The core brings the next class.
    UnitInfo With(const std::vector<std::int32_t>& panels) const;
    /// The server has released them. After the core the next board is shown.
    void Release(const std::vector<std::int32_t>& panels);

    const CharacterMasterProxy& Character() const { return *character; }
    std::int32_t CharacterId() const { return character->character_id(); }
    const UnitInfo& CurrentUnit() const { return *unit; }
    /// The board that is shown.
    const UnitInfo::BoostInfo& CurrentInfo() const;

    // What the class that is shown asks for before the next one opens
    bool IsLevelCheck() const;
    bool isRankCheck() const;

    std::int32_t SelectClassId = 1;
    std::vector<std::int32_t> SelectPanelIdList; // in the order of the player's taps; the core panel stands alone

private:
    boost_class_up_master::Table ClassShown() const;

    std::shared_ptr<const UnitInfo> unit;
    std::optional<CharacterMasterProxy> character; // without equipment
};
