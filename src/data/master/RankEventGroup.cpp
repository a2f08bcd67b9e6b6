/*
 * Derives from ranking event rows what their columns don't say directly: a period as text, the
 * points for a battle value, the items of a reward. The score lookups search the loaded
 * ranking_score table and give 0 while its group isn't loaded. The other methods read only their
 * own row.
 */
#include "data/master/RankEventGroup.hpp"

#include "data/TimeFunction.hpp"
#include "data/texts/PeriodText.hpp"

namespace {

// Keeps the order but closes gaps: if the second place is none, the third moves to index 1, so an
// index doesn't tell the reward's number.
std::vector<ItemParamData> Given(std::vector<ItemParamData> places) {
    std::erase_if(places, [](const ItemParamData& place) { return place.IsNone(); });
    return places;
}

}

std::string ranking_event::GetPlayPeriodString() const {
    return PeriodText(TimeFunction::GetString(event_play_begin_date, true),
                      TimeFunction::GetString(event_play_end_date, true));
}

// GetData finds the first step of the score, so that row's type stands for all its steps.
std::int32_t ranking_score::GetScoreType(std::int32_t score_id) {
    const auto first = GetData(score_id);
    return first ? first->score_type : 0;
}

// The order of the file decides. With steps of 10, 20 and 30 and a target of 25, "<=" takes the
// step of 10 if the rows ascend, but that of 20 if they descend. An unknown relation matches no
// step and gives 0.
std::int32_t ranking_score::GetScorePoint(std::int32_t score_id, std::int32_t target_value,
                                          const std::string& inequality) {
    const auto isReached = [&](std::int32_t value) {
        return (inequality == "<=" && value <= target_value) || (inequality == "==" && value == target_value) ||
               (inequality == ">=" && value >= target_value);
    };
    // Goes through all rows, as GetData would give only the first step of the score.
    for (const ranking_score& step : data())
        if (step.score_id == score_id && isReached(step.value))
            return step.score_point;
    return 0;
}

std::vector<ItemParamData> ranking_event_point_reward::Items() const {
    return Given({{reward01_item_type, reward01_item_id, reward01_item_num},
                  {reward02_item_type, reward02_item_id, reward02_item_num},
                  {reward03_item_type, reward03_item_id, reward03_item_num},
                  {reward04_item_type, reward04_item_id, reward04_item_num}});
}

std::vector<ItemParamData> ranking_event_ranking_reward::Items() const {
    return Given({{reward01_item_type, reward01_item_id, reward01_item_num},
                  {reward02_item_type, reward02_item_id, reward02_item_num},
                  {reward03_item_type, reward03_item_id, reward03_item_num},
                  {reward04_item_type, reward04_item_id, reward04_item_num},
                  {reward05_item_type, reward05_item_id, reward05_item_num},
                  {reward06_item_type, reward06_item_id, reward06_item_num},
                  {reward07_item_type, reward07_item_id, reward07_item_num},
                  {reward08_item_type, reward08_item_id, reward08_item_num},
                  {reward09_item_type, reward09_item_id, reward09_item_num},
                  {reward10_item_type, reward10_item_id, reward10_item_num}});
}
