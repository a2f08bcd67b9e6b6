#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace Mirror {

/// The progress of the tutorial.
struct Tutorial {
    enum class State {
        None,
        FinishedFirstBattle,
        Downloaded,
        FinishedInputName,
        FinishedGasha,
        FinishedEditParty,
        FinishedSelectBattle,
        FinishedSecondBattle,
        OpeningMovie,
        FinishedAll = 1000
    };

    State state = State::None;
    std::map<std::string, bool> flags; // the guides that were shown
    std::int32_t rankEventId = -1;
};

/// The advice after a lost battle.
struct TutorialResultLoseData {
    std::map<std::string, std::int32_t> counters; // by the kind of advice
    bool isOnClickRightButton = false;
};

}
