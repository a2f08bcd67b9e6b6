#include "rules/characters/CharacterSorting.hpp"

#include "data/TimeFunction.hpp"
#include "data/master/ArtsGroup.hpp"

#include <algorithm>

namespace {

using SortingCondition = CharacterSorting::SortingCondition;
using Key = std::array<std::int64_t, 3>; // compared one after the other

std::int64_t CosmoCount(const NvUnitInfo& unit, CosmoType type) {
    return std::ranges::count_if(unit.proxy().CosmoIds(), [&](std::int32_t id) {
        const auto cosmo = cosmo_master::GetData(id);
        return cosmo && cosmo->Type() == type;
    });
}

Key KeyOf(const NvUnitInfo& unit, SortingCondition condition) {
    const auto parameter = [&]() -> const SCharacterParameter& { return unit.proxy().unit_parameter(); };
    switch (condition) {
    case SortingCondition::DateOffset:
        return {unit.info().createTime / 1000};
    case SortingCondition::Level:
        return {CharacterParameterGenerator::GetLevel(&unit.info())};
    case SortingCondition::Shard:
        return {unit.info().ShardCount()};
    case SortingCondition::Class:
        return {unit.info().boost.empty() ? 0 : unit.info().UnitMaxBoradId()};
    case SortingCondition::Combat:
        return {parameter().total_power};
    case SortingCondition::Health:
        return {parameter().health};
    case SortingCondition::HitAttack:
        return {parameter().strike_atk};
    case SortingCondition::SpiritAttack:
        return {parameter().shot_atk};
    case SortingCondition::HitDefence:
        return {parameter().strike_def};
    case SortingCondition::SpiritDefence:
        return {parameter().shot_def};
    case SortingCondition::Luck:
        return {parameter().luck};
    case SortingCondition::Dodge:
        return {parameter().dodge};
    case SortingCondition::CosmoA:
    case SortingCondition::CosmoB:
    case SortingCondition::CosmoC:
        return {CosmoCount(unit, CosmoType(int(condition) - int(SortingCondition::CosmoA)))};
    case SortingCondition::FriendPoint:
        return {unit.info().friendshipLap, unit.info().friendshipLevel, unit.info().friendshipPoint};
    case SortingCondition::CharaId:
        return {};
    }
    throw std::runtime_error("characters can't be sorted by " + std::to_string(std::int32_t(condition)));
}

int Compare(const Key& keyA, std::int32_t idA, const Key& keyB, std::int32_t idB, Saved::SortingType type) {
    const auto order = std::pair(keyA, idA) <=> std::pair(keyB, idB);
    const int ascending = order < 0 ? -1 : order > 0 ? 1 : 0;
    return type == Saved::SortingType::Descending ? -ascending : ascending;
}

}

void CharacterSorting::Sort(std::vector<NvUnitInfo>& units, const Condition& condition) {
    std::vector<std::pair<Key, std::size_t>> keys; // each is computed only once
    for (std::size_t i = 0; i < units.size(); i++)
        keys.emplace_back(KeyOf(units[i], condition.sortingCondition), i);
    std::ranges::stable_sort(keys, [&](const auto& a, const auto& b) {
        return Compare(a.first, units[a.second].id, b.first, units[b.second].id, condition.sortingType) < 0;
    });
    std::vector<NvUnitInfo> sorted;
    for (const auto& [key, index] : keys)
        sorted.push_back(std::move(units[index]));
    units = std::move(sorted);
}

int CharacterSorting::OrderByCondition(const NvUnitInfo& a, const NvUnitInfo& b, const Condition& condition) {
    return Compare(KeyOf(a, condition.sortingCondition), a.id, KeyOf(b, condition.sortingCondition), b.id,
                   condition.sortingType);
}
