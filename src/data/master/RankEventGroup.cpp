#include "data/master/RankEventGroup.hpp"

#include "data/TimeFunction.hpp"
#include "data/texts/PeriodText.hpp"

std::string ranking_event::GetPlayPeriodString() const {
    return PeriodText(TimeFunction::GetString(event_play_begin_date, true),
                      TimeFunction::GetString(event_play_end_date, true));
}

std::int32_t ranking_score::GetScoreType(std::int32_t score_id) {
    const auto first = GetData(score_id);
    return first ? first->score_type : 0;
}

std::int32_t ranking_score::GetScorePoint(std::int32_t score_id, std::int32_t target_value,
                                          const std::string& inequality) {
    const auto isReached = [&](std::int32_t value) {
        return (inequality == "<=" && value <= target_value) || (inequality == "==" && value == target_value) ||
               (inequality == ">=" && value >= target_value);
    };
    for (const ranking_score& step : data())
        if (step.score_id == score_id && isReached(step.value))
            return step.score_point;
    return 0;
}
