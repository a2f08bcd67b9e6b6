#pragma once

/// The two battles that a new player fights before anything else. Both are guided, and neither can go wrong: whatever
/// their end, the tutorial goes on.
struct TutorialBattles {
    /// One traveller against the first strays.
    static void BeginFirst();
    /// The battle that was chosen from the story.
    static void BeginSecond();
};
