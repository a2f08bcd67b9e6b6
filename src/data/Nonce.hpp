#pragma once

#include "data/TimeFunction.hpp"

#include <algorithm>

/// Names a request that the server carries out only once, however often it arrives: the time, and never the same twice.
inline std::int64_t NewNonce() {
    static std::int64_t last = 0;
    last = std::max(last + 1, TimeFunction::NowUnixTime());
    return last;
}
