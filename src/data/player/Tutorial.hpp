#pragma once

namespace Mirror {

/// The progress of the tutorial.
class Tutorial {
public:
    static constexpr int FINISHED_FIRST_BATTLE = 1, OPENING_MOVIE = 8, FINISHED_ALL = 1000;
    int state = FINISHED_ALL;
};

/// The advice after a lost battle.
class TutorialResultLoseData {};

}
