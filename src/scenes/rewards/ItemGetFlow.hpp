#pragma once

#include "engine/core/Routine.hpp"
#include "protocol/api/Rewards.hpp"

#include <string>

/// Shows what rewards from one source brought, one dialog after the other: the items, who has joined or risen in rank,
/// what was turned into medals, and what there was no room for.
struct ItemGetFlow {
    std::string itemResultTag;       // the source, by ItemParameter's names
    std::string customDialogMessage; // in place of what the first dialog says of this source
    int subSe = -1;                  // a system sound that is heard with it
    bool isListed = true;            // the items are shown
    bool isCheckReturnTitle = true;
    bool isKnown = false;                          // the player has seen who joined, and may look at all of it again
    bool isRecivedFailure = false;                 // some presents could not be taken
    std::vector<Zephyk::Api::RewardResult> extras; // that came with it, such as those of a draw
    Callback toPresents;                           // what the first dialog calls for a player who wants to see them

    /// Then the source's gains are forgotten, unless they are known. The player can do nothing else meanwhile.
    static Routine Show(ItemGetFlow flow);
};
