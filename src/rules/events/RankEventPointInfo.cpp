#include "rules/events/RankEventPointInfo.hpp"

std::int32_t RankEventPointInfo::GetTotalBuff() const {
    std::int32_t total = 0;
    for (const Slot& slot : slots)
        total += slot.buff;
    return total;
}

std::int32_t RankEventPointInfo::GetTotalPoint() const {
    std::int32_t total = GetTotalBuff();
    for (const Slot& slot : slots)
        total += slot.point;
    return total;
}
