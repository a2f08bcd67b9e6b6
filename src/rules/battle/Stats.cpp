#include "rules/battle/Stats.hpp"

#include <algorithm>

namespace Stats {

namespace {

template <class Function>
void ForEachCounter(Flags counters, Function&& function) {
    for (std::int32_t counter = 0; counter < std::int32_t(Counter::_Num); counter++)
        if (counters & MakeFlag(counter))
            function(Counter(counter));
}

}

void Manager::AddPhaseLog(Counter counter, std::int32_t count) {
    if (counter != Counter::_Invalid)
        log.counts.at(std::size_t(counter)) += count;
}

void Manager::ConfirmPhaseLog(std::int32_t turn) {
    logs.push_back(log);
    lastConfirmedTurn = turn;
}

std::int32_t Manager::GetCount(Counter counter, Flags situations) const {
    std::int32_t sum = 0;
    for (const SLog& entry : logs)
        if ((entry.situations & situations) == situations)
            sum += entry.counts.at(std::size_t(counter));
    return sum;
}

std::int32_t Manager::GetMax(Counter counter, Flags situations) const {
    std::int32_t max = 0;
    for (const SLog& entry : logs)
        if ((entry.situations & situations) == situations)
            max = std::max(max, entry.counts.at(std::size_t(counter)));
    return max;
}

std::int32_t Manager::GetCount(Flags counters, Flags situations) const {
    std::int32_t sum = 0;
    ForEachCounter(counters, [&](Counter counter) { sum += GetCount(counter, situations); });
    return sum;
}

std::int32_t Manager::GetMax(Flags counters, Flags situations) const {
    std::int32_t max = 0;
    ForEachCounter(counters, [&](Counter counter) { max = std::max(max, GetMax(counter, situations)); });
    return max;
}

Counter GetCounterUsedChargeSkill(CosmoType type, bool isSSA) {
    const int skill = type == CosmoType::B ? 1 : type == CosmoType::C ? 2 : 0;
    return Counter(int(isSSA ? Counter::UsedChargeSkillABySSA : Counter::UsedChargeSkillA) + skill);
}

Counter GetCounterConsumption(CosmoType type) {
    return type == CosmoType::B   ? Counter::ConsumptionCosmoB
           : type == CosmoType::C ? Counter::ConsumptionCosmoC
                                  : Counter::ConsumptionCosmoA;
}

bool Evaluator::Evaluate(const Manager& manager, Flags counters, Flags situations, Method method, std::int32_t value) {
    const std::int32_t count = manager.GetCount(counters, situations);
    switch (method) {
    case Method::L:
        return count < value;
    case Method::LE:
        return count <= value;
    case Method::E:
        return count == value;
    case Method::GE:
        return count >= value;
    case Method::G:
        return count > value;
    }
    return false;
}

}
