#pragma once

#include <array>
#include <cstdint>

/// The points that a battle of a ranking event brings, one slot for each score of its stage.
struct RankEventPointInfo {
    struct Slot {
        std::int32_t scoreId = -1; // none
        std::int32_t point = 0;
        std::int32_t score = 0; // the value that was reached
        std::int32_t buff = 0;  // more points, for the event's special characters
    };
    static constexpr int SLOTS = 6;
    std::array<Slot, SLOTS> slots;

    // 0 for an unknown slot
    std::int32_t GetPoint(int index) const { return Exists(index) ? slots[std::size_t(index)].point : 0; }
    std::int32_t GetBuff(int index) const { return Exists(index) ? slots[std::size_t(index)].buff : 0; }
    std::int32_t GetBuffPoint(int index) const { return GetPoint(index) + GetBuff(index); }
    std::int32_t GetScore(int index) const { return Exists(index) ? slots[std::size_t(index)].score : 0; }

    std::int32_t GetTotalBuff() const;
    std::int32_t GetTotalPoint() const; // with the buffs

private:
    static bool Exists(int index) { return index >= 0 && index < SLOTS; }
};
