#pragma once

#include "engine/records/Records.hpp"

struct CloneHelper {
    /// Records hold all that belongs to them by value, so this copy shares nothing with its original.
    template <Record T>
    static T CloneDeep(const T& target) {
        return target;
    }
};
