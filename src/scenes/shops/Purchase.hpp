#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"
#include "rules/shops/Ware.hpp"

/// The road of all shops, from the tap on a ware to what the player has of it: how many, are you sure, the request.
struct Purchase {
    enum class End { Bought, Gone }; // the shop hasn't got it any more, and the player knows

    /// Nothing is called when he thinks better of it.
    static Routine Proc(Ware ware, CallbackOf<End, std::int32_t> ended);
};
