#pragma once

#include <cstdint>

namespace Zephyk::Api {

/// Of battles of the story, and of the entries of its top screen.
enum class StoryType { Episode, Sub, Event, Train, RankEvent, Instruction };

/// Of battles between players. Messages hold it in two bytes, while enumerations are sent as one.
enum class OnlineBattleType : std::int32_t { Casual = 9, Rating, Friend };

}
