#include "scenes/characters/RankUpStatusUpDetailDialog.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"

#include <array>

void RankUpStatusUpDetailDialog::Setting(std::int32_t characterId, std::int32_t newRank, std::int32_t oldRank) {
    const auto unit = Player().unit.GetUnit(characterId);
    if (!unit)
        return;
    const auto at = [&unit](std::int32_t rank) {
        return CharacterParameterGenerator::Parameter({.level = unit->level,
                                                       .rank = rank,
                                                       .chargeLevel = unit->chargeLevel,
                                                       .passiveLevel = unit->passiveLevel,
                                                       .teamSkillLevel = unit->teamSkillLevel,
                                                       .boostList = &unit->boost},
                                                      unit->id);
    };
    Setting(at(oldRank), at(newRank));
}

void RankUpStatusUpDetailDialog::Setting(const SCharacterParameter& before, const SCharacterParameter& after) {
    struct Value {
        const char* nameId;
        SCharacterParameter::Status status;
    };
    static constexpr std::array VALUES{
        Value{"CMN_0709", &SCharacterParameter::health},   Value{"CMN_0710", &SCharacterParameter::strike_atk},
        Value{"CMN_0711", &SCharacterParameter::shot_atk}, Value{"CMN_0712", &SCharacterParameter::strike_def},
        Value{"CMN_0713", &SCharacterParameter::shot_def}, Value{"CMN_0714", &SCharacterParameter::luck}};
    rows.Show(Status, VALUES, [&](ChangeRow& row, const Value& value) {
        row.Setting(Localized(value.nameId), before.*value.status, after.*value.status);
    });
}
