#pragma once

#include "data/ItemParamData.hpp"
#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

#include <vector>

struct RankEventGroup;

/// Which scores a stage counts, and with what weight in percent.
struct ranking_score_group : MasterRow<RankEventGroup, ranking_score_group> {
    std::int32_t score_group_id = 0;
    std::int32_t score1_id = 0; // below 0 for none
    std::int32_t score1_ratio = 0;
    std::string score1_text_id;
    std::int32_t score2_id = 0, score2_ratio = 0;
    std::string score2_text_id;
    std::int32_t score3_id = 0, score3_ratio = 0;
    std::string score3_text_id;
    std::int32_t score4_id = 0, score4_ratio = 0;
    std::string score4_text_id;
    std::int32_t score5_id = 0, score5_ratio = 0;
    std::string score5_text_id;
    std::int32_t score6_id = 0, score6_ratio = 0;
    std::string score6_text_id;
    FIELDS(score_group_id, score1_id, score1_ratio, score1_text_id, score2_id, score2_ratio, score2_text_id, score3_id,
           score3_ratio, score3_text_id, score4_id, score4_ratio, score4_text_id, score5_id, score5_ratio,
           score5_text_id, score6_id, score6_ratio, score6_text_id)
};

/// A step of a score. The steps of a score share its id.
struct ranking_score : MasterRow<RankEventGroup, ranking_score> {
    /// The values of a battle that a score can read.
    enum class ScoreType { Element_01 = 1, Element_02, Element_03, Element_04, Element_05 };

    std::int32_t score_id = 0;
    std::int32_t score_type = 0; // of ScoreType
    std::int32_t value = 0, score_point = 0;
    FIELDS(score_id, score_type, value, score_point)

    /// 0 when there is no such score.
    static std::int32_t GetScoreType(std::int32_t score_id);

    /// The points of the first step whose value stands in this relation to the target: "<=", "==" or ">=".
    static std::int32_t GetScorePoint(std::int32_t score_id, std::int32_t target_value, const std::string& inequality);
};

/// A ranking event.
struct ranking_event : MasterRow<RankEventGroup, ranking_event> {
    std::int32_t id = 0, ranking_event_group_id = 0, ranking_event_part_id = 0;
    std::int16_t ranking_event_chapter_id = 0, display_priority = 0, total_border1 = 0, total_border2 = 0;
    std::int16_t total_border3 = 0, total_border4 = 0, total_border5 = 0;
    std::int64_t total_top_rank = 0;
    std::int16_t daily_border1 = 0, daily_border2 = 0, daily_border3 = 0, daily_border4 = 0, daily_border5 = 0;
    std::int64_t daily_top_rank = 0;
    std::string event_display_begin_date, event_play_begin_date, event_play_end_date, event_display_end_date;
    std::int32_t story_event_notice_demo_id = 0;
    FIELDS(id, ranking_event_group_id, ranking_event_part_id, ranking_event_chapter_id, display_priority, total_border1,
           total_border2, total_border3, total_border4, total_border5, total_top_rank, daily_border1, daily_border2,
           daily_border3, daily_border4, daily_border5, daily_top_rank, event_display_begin_date, event_play_begin_date,
           event_play_end_date, event_display_end_date, story_event_notice_demo_id)

    /// When it can be played, in local time.
    std::string GetPlayPeriodString() const;
};

/// A stage of a ranking event.
struct ranking_event_stages : MasterRow<RankEventGroup, ranking_event_stages> {
    std::int32_t id = 0, ranking_event_group_id = 0;
    std::int16_t stage_id = 0; // the difficulty; 4 for the extra battle
    std::int16_t stage_type = 0;
    std::int32_t stage_name_id = 0;
    std::int16_t image_flag = 0;
    std::int32_t story_master_id = 0, ex_pt_min = 0, ex_pt_max = 0;
    std::int32_t need_ex_pt = 0; // above 0 for the extra battle: what it takes to open it
    std::int32_t score_group_id = 0;
    std::int16_t display_priority = 0;
    std::string begin_date, end_date;
    FIELDS(id, ranking_event_group_id, stage_id, stage_type, stage_name_id, image_flag, story_master_id, ex_pt_min,
           ex_pt_max, need_ex_pt, score_group_id, display_priority, begin_date, end_date)
};

/// What a total of the event's points brings.
struct ranking_event_point_reward : MasterRow<RankEventGroup, ranking_event_point_reward> {
    std::int32_t reward_id = 0, ranking_event_group_id = 0;
    std::int64_t reward_point_num = 0;
    std::int16_t reward01_item_type = 0; // below 0 for none
    std::int32_t reward01_item_id = 0, reward01_item_num = 0;
    std::int16_t reward02_item_type = 0;
    std::int32_t reward02_item_id = 0, reward02_item_num = 0;
    std::int16_t reward03_item_type = 0;
    std::int32_t reward03_item_id = 0, reward03_item_num = 0;
    std::int16_t reward04_item_type = 0;
    std::int32_t reward04_item_id = 0, reward04_item_num = 0;
    FIELDS(reward_id, ranking_event_group_id, reward_point_num, reward01_item_type, reward01_item_id, reward01_item_num,
           reward02_item_type, reward02_item_id, reward02_item_num, reward03_item_type, reward03_item_id,
           reward03_item_num, reward04_item_type, reward04_item_id, reward04_item_num)

    std::vector<ItemParamData> Items() const;
};

/// What a place in the ranking brings. The rows of a day go down from the first place.
struct ranking_event_ranking_reward : MasterRow<RankEventGroup, ranking_event_ranking_reward> {
    std::int32_t reward_id = 0, ranking_event_group_id = 0;
    std::int16_t ranking_event_ranking_type = 0;
    std::int16_t day_id = 0;                  // from 1; -1 for the whole event
    std::int32_t reward_receive_runk_num = 0; // the last place
    std::int16_t reward_receive_runk_percent_num = 0;
    std::int16_t reward01_item_type = 0; // below 0 for none
    std::int32_t reward01_item_id = 0, reward01_item_num = 0;
    std::int16_t reward02_item_type = 0;
    std::int32_t reward02_item_id = 0, reward02_item_num = 0;
    std::int16_t reward03_item_type = 0;
    std::int32_t reward03_item_id = 0, reward03_item_num = 0;
    std::int16_t reward04_item_type = 0;
    std::int32_t reward04_item_id = 0, reward04_item_num = 0;
    std::int16_t reward05_item_type = 0;
    std::int32_t reward05_item_id = 0, reward05_item_num = 0;
    std::int16_t reward06_item_type = 0;
    std::int32_t reward06_item_id = 0, reward06_item_num = 0;
    std::int16_t reward07_item_type = 0;
    std::int32_t reward07_item_id = 0, reward07_item_num = 0;
    std::int16_t reward08_item_type = 0;
    std::int32_t reward08_item_id = 0, reward08_item_num = 0;
    std::int16_t reward09_item_type = 0;
    std::int32_t reward09_item_id = 0, reward09_item_num = 0;
    std::int16_t reward10_item_type = 0;
    std::int32_t reward10_item_id = 0, reward10_item_num = 0;
    FIELDS(reward_id, ranking_event_group_id, ranking_event_ranking_type, day_id, reward_receive_runk_num,
           reward_receive_runk_percent_num, reward01_item_type, reward01_item_id, reward01_item_num, reward02_item_type,
           reward02_item_id, reward02_item_num, reward03_item_type, reward03_item_id, reward03_item_num,
           reward04_item_type, reward04_item_id, reward04_item_num, reward05_item_type, reward05_item_id,
           reward05_item_num, reward06_item_type, reward06_item_id, reward06_item_num, reward07_item_type,
           reward07_item_id, reward07_item_num, reward08_item_type, reward08_item_id, reward08_item_num,
           reward09_item_type, reward09_item_id, reward09_item_num, reward10_item_type, reward10_item_id,
           reward10_item_num)

    std::vector<ItemParamData> Items() const;
};

/// Ranking events.
struct RankEventGroup : MasterGroup<15, ranking_score_group, ranking_score, ranking_event, ranking_event_stages,
                                    ranking_event_point_reward, ranking_event_ranking_reward> {};
