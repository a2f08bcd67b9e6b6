#include "rules/battle/AttributeCorrelation.hpp"

#include "data/master/CharacterGroup.hpp"

AttributeCorrelation::AttributeCorrelation() {
    for (const character_attribute_correlation_master& row : character_attribute_correlation_master::data())
        damageParams.emplace(std::pair(row.atk_attribute_id, row.def_attribute_id), row.damage_param);
}
