#pragma once

#include <limits>

/// For numbers that a server tells: what would be more than the type holds is the most that it holds.
template <class Integer>
constexpr Integer CappedSum(Integer a, Integer b) {
    Integer sum{};
    if (!__builtin_add_overflow(a, b, &sum))
        return sum;
    return a < 0 ? std::numeric_limits<Integer>::min() : std::numeric_limits<Integer>::max();
}
