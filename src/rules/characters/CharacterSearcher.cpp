#include "rules/characters/CharacterSearcher.hpp"

#include "data/CharacterDefinitions.hpp"

#include <algorithm>

namespace {

using Matches = bool (*)(const NvUnitInfo& unit);
using Group = std::vector<std::pair<SearchCondition, Matches>>;

template <std::int32_t ATTRIBUTE>
bool HasAttribute(const NvUnitInfo& unit) {
    return unit.proxy().character_attribute_id() == ATTRIBUTE;
}

template <BattleStyle STYLE>
bool HasStyle(const NvUnitInfo& unit) {
    return unit.proxy().character_battlestyle() == std::int32_t(STYLE);
}

const std::array<Group, 3>& Groups() {
    using C = SearchCondition;
    using A = CharacterAttribute;
    static const std::array<Group, 3> groups{
        Group{{C::Red, HasAttribute<A::Red>},
              {C::RedPlus, HasAttribute<A::RedPlus>},
              {C::Green, HasAttribute<A::Green>},
              {C::GreenPlus, HasAttribute<A::GreenPlus>},
              {C::Blue, HasAttribute<A::Blue>},
              {C::BluePlus, HasAttribute<A::BluePlus>},
              {C::White, HasAttribute<A::White>},
              {C::WhitePlus, HasAttribute<A::WhitePlus>},
              {C::Black, HasAttribute<A::Black>},
              {C::BlackPlus, HasAttribute<A::BlackPlus>}},
        Group{{C::Offense, HasStyle<BattleStyle::Offense>},
              {C::Defense, HasStyle<BattleStyle::Defense>},
              {C::Buffer, HasStyle<BattleStyle::Buffer>},
              {C::Jamer, HasStyle<BattleStyle::Jamer>}},
        Group{{C::AcquiredChara, [](const NvUnitInfo& unit) { return unit.info().IsAcquisition(); }},
              {C::UnacquiredChara, [](const NvUnitInfo& unit) { return !unit.info().IsAcquisition(); }},
              {C::All, [](const NvUnitInfo&) { return true; }}}};
    return groups;
}

}

CharacterSearcher::Conditions CharacterSearcher::GetSearchConditions(const Saved::CharacterSearchParam& param) {
    using C = SearchCondition;
    const auto& [acquisition, attribute, style] = param;
    const std::pair<bool, SearchCondition> exclusions[]{
        {acquisition.exclusionAcquiredChara, C::AcquiredChara},
        {acquisition.exclusionUnacquiredChara, C::UnacquiredChara},
        {attribute.exclusionRed, C::Red},
        {attribute.exclusionRedPlus, C::RedPlus},
        {attribute.exclusionBlue, C::Blue},
        {attribute.exclusionBluePlus, C::BluePlus},
        {attribute.exclusionGreen, C::Green},
        {attribute.exclusionGreenPlus, C::GreenPlus},
        {attribute.exclusionWhite, C::White},
        {attribute.exclusionWhitePlus, C::WhitePlus},
        {attribute.exclusionBlack, C::Black},
        {attribute.exclusionBlackPlus, C::BlackPlus},
        {style.exclusionAttack, C::Offense},
        {style.exclusionDefense, C::Defense},
        {style.exclusionTechnique, C::Buffer},
        {style.exclusionBalance, C::Jamer},
    };
    Conditions conditions;
    for (const auto& [isExcluded, condition] : exclusions)
        if (!isExcluded)
            conditions.push_back(condition);
    return conditions;
}

bool CharacterSearcher::IsHit(const NvUnitInfo& unit, const Conditions& conditions) {
    return std::ranges::all_of(Groups(), [&](const Group& group) {
        return std::ranges::any_of(group, [&](const auto& entry) {
            return std::ranges::find(conditions, entry.first) != conditions.end() && entry.second(unit);
        });
    });
}

void CharacterSearcher::Search(std::vector<NvUnitInfo>& units, const Conditions& conditions) {
    for (NvUnitInfo& unit : units)
        unit.isHit = IsHit(unit, conditions);
}
