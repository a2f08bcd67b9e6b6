#include "data/master/AbilityGroup.hpp"
#include "data/master/BoostGroup.hpp"
#include "data/master/DemoGroup.hpp"
#include "data/master/GashaGroup.hpp"
#include "data/master/RankEventGroup.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/master/ShopGroup.hpp"
#include "engine/format/DateTime.hpp"
#include "engine/text/ParseNumber.hpp"
#include "review/Review.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "rules/story/StoryDefinitions.hpp"

#include <algorithm>
#include <array>
#include <utility>

namespace {

void ExpectType(Review& review, std::int32_t battleId, StoryType type, const std::string& place) {
    const auto battle = story_master::GetData(battleId);
    review.Expect(!battle || StoryType(battle->story_type) == type, place,
                  "battle " + std::to_string(battleId) + " is of another kind");
}

void CheckBattles(Review& review) {
    for (const story_main& row : story_main::data()) {
        const std::array battles{row.story_master_normal_id, row.story_master_hard_id, row.story_master_zephyk_id,
                                 row.story_master_despair_id};
        for (const std::int32_t battle : battles)
            ExpectType(review, battle, StoryType::Episode, review.PlaceOf(row));
    }
    for (const story_event_group& row : story_event_group::data())
        ExpectType(review, row.story_event_story_master_normal_id, StoryType::Event, review.PlaceOf(row));
    for (const story_train& row : story_train::data())
        ExpectType(review, row.story_master_id, StoryType::Train, review.PlaceOf(row));
    for (const story_master& battle : story_master::data())
        if (StoryType(battle.story_type) == StoryType::Instruction) {
            review.Expect(bool(story_party::GetData(battle.enemy_story_party_id + 1)), review.PlaceOf(battle),
                          "a lesson needs \"friends\"");
            review.Expect(battle.story_unlock_id < 0, review.PlaceOf(battle),
                          "lessons follow each other by themselves");
        }
    for (const story_train_group& row : story_train_group::data())
        review.Expect(row.play_timing == "0" || (!row.play_timing.empty() &&
                                                 row.play_timing.find_first_not_of("1234567") == std::string::npos),
                      review.PlaceOf(row) + ", play_timing", "days are 0, or digits from 1 to 7");
}

/// The last stage of a ranking event names it.
void CheckRankingEvents(Review& review) {
    constexpr std::int32_t LAST = 4;
    for (const ranking_event_stages& row : ranking_event_stages::data()) {
        ExpectType(review, row.story_master_id, StoryType::RankEvent, review.PlaceOf(row));
        const auto battle = story_master::GetData(row.story_master_id);
        const auto party = battle ? story_party::GetData(battle->enemy_story_party_id) : nullptr;
        review.Expect(row.stage_id != LAST || (party && (party->story_party_story_character3_id > 0 ||
                                                         party->story_party_story_character2_id > 0)),
                      review.PlaceOf(row), "the last battle needs two strays");
    }
    std::map<std::int32_t, std::int32_t> values; // the last one of each score
    for (const ranking_score& step : ranking_score::data()) {
        const auto [last, isFirst] = values.try_emplace(step.score_id, step.value);
        review.Expect(isFirst || step.value < last->second, review.PlaceOf(step) + ", value",
                      "scores count from the highest step down");
        last->second = step.value;
    }
}

/// Battles look for them by their numbers.
void CheckSkills(Review& review) {
    const auto expect = [&](std::int32_t skillId, std::int32_t first, std::int32_t end) {
        const auto skill = character_skill_spec_master::GetData(skillId);
        if (skill)
            review.Expect(first <= skill->skill_ability_id && skill->skill_ability_id < end,
                          review.PlaceOf(*skill) + ", skill_ability_id",
                          "such abilities begin with " + std::to_string(first));
        return skill;
    };
    for (const character_spec_master_novir& spec : character_spec_master_novir::data()) {
        for (const std::int32_t id : {spec.charge_skill_a_id, spec.charge_skill_b_id, spec.charge_skill_c_id}) {
            const auto skill = expect(id, 0, 10000);
            const auto ability = skill ? ability_master::GetData(skill->skill_ability_id) : nullptr;
            if (!ability)
                continue;
            review.Expect(ability->ability_name_id == id, review.PlaceOf(*ability) + ", ability_name_id",
                          "it belongs to skill " + std::to_string(id));
            review.Expect(1 <= skill->arts_ability_type && skill->arts_ability_type <= 9,
                          review.PlaceOf(*skill) + ", arts_ability_type", "speeds go from 1 to 9");
        }
        expect(spec.team_skill_id, 10000, 30000);
        for (const std::int32_t id : {spec.passive_skill_id1, spec.passive_skill_id2, spec.passive_skill_id3})
            expect(id, 30000, 70000);
    }
}

void CheckClasses(Review& review) {
    constexpr std::size_t CLASSES = 7;
    for (const boost_class_up_master& row : boost_class_up_master::data()) {
        review.Expect(row.table.size() == CLASSES, review.PlaceOf(row), "there are seven classes");
        for (std::size_t i = 1; i < row.table.size(); i++)
            review.Expect(row.table[i].base_unlock_level == row.table[i - 1].boost_status1_param + 1,
                          review.PlaceOf(row) + ", base_unlock_level", "a class begins where the one before it ends");
    }
}

void CheckMissions(Review& review) {
    constexpr int FRIEND = 6, BATTLE = 21, ACCOUNT = 23;
    constexpr std::int32_t LINK_ACCOUNT = 1;
    for (const mission_master& row : mission_master::data()) {
        const std::string place = review.PlaceOf(row);
        review.Expect(!(std::set<int>{4, 5, 17, 22}).contains(row.jump_type), place + ", jump_type",
                      "there is no such screen");
        review.Expect(row.jump_type != FRIEND || row.jump_param <= 0 || // which leads to the list of them
                          character_property_master::GetData(row.jump_param),
                      place + ", jump_param", "there is no such friend");
        review.Expect(row.jump_type != BATTLE || story_master::GetData(row.jump_param), place + ", jump_param",
                      "there is no such battle");
        review.Expect(row.mission_condition_id != LINK_ACCOUNT || (row.param1_value == 1 && row.jump_type == ACCOUNT),
                      place, "an account is linked once");
        const auto set = mission_set_master::GetData(row.mission_set_id);
        if (!set || IsRankEventMission(MissionType(set->mission_type))) // whose words go by the event that is on
            continue;
        try {
            MissionFunction::GetMissionDetail(row.mission_id);
        } catch (const std::exception& error) {
            review.Expect(false, place, std::string("it names what isn't there: ") + error.what());
        }
    }
}

void CheckShops(Review& review) {
    std::set<std::int32_t> known;
    for (const trading_item& row : trading_item::data())
        review.Expect(known.insert(row.trading_item_id).second, review.PlaceOf(row), "it stands there twice");
}

/// Of the story's films, each belongs to a part of it, or to a battle.
void CheckFilms(Review& review) {
    for (const demo& row : demo::data()) {
        const auto kind = demo::RelatedIdType(row.related_id_type);
        const char* const table = kind == demo::RelatedIdType::StoryTop ? "story_top"
                                  : kind == demo::RelatedIdType::RankingEventGroup
                                      ? "ranking_event.ranking_event_group_id"
                                      : "story_master";
        review.ExpectId(row.related_id, table, review.PlaceOf(row) + ", related_id");
    }
}

/// Nobody would ever see what ends before it begins.
void CheckDates(Review& review) {
    review.ForEachRow([&review](const std::string&, const JsonObject& cells, const Review::Row& row) {
        for (const std::string kind : {"", "event_display_"})
            for (const char* const word : {"begin_date", "start_date"}) {
                const Json *const begin = cells.Find(kind + word), *const end = cells.Find(kind + "end_date");
                const auto* const begins = begin ? begin->As<std::string>() : nullptr;
                const auto* const ends = end ? end->As<std::string>() : nullptr;
                if (begins && ends && !begins->empty() && !ends->empty())
                    review.Expect(DateTime::Parse(*begins) < DateTime::Parse(*ends), row.place,
                                  "it ends before it begins");
            }
    });
}

void CheckFirstDraw(Review& review) {
    const auto isFirst = [](const gasha_pack& pack) { return pack.gasha_series_id == 0; };
    review.Expect(std::ranges::count_if(gasha_pack::data(), isFirst) <= 2, "master/GashaGroup/gasha_pack.json",
                  "of more than two first draws new players see none");
}

/// The server lists all that are open in one reply, and of steps only the next.
void CheckOpenDraws(Review& review) {
    constexpr std::ptrdiff_t MOST = 60;
    const auto isDated = [](const auto& row) { return !row.begin_date.empty() && !row.end_date.empty(); };
    std::vector<std::pair<DateTime, int>> changes; // of how many there are
    for (const gasha_pack& pack : gasha_pack::data()) {
        const auto series = gasha_series::GetData(pack.gasha_series_id);
        if (!series || !isDated(pack) || !isDated(*series) || pack.step_number > 1)
            continue;
        const DateTime begin = std::max(DateTime::Parse(pack.begin_date), DateTime::Parse(series->begin_date));
        const DateTime end = std::min(DateTime::Parse(pack.end_date), DateTime::Parse(series->end_date));
        if (begin < end) {
            changes.emplace_back(begin, 1);
            changes.emplace_back(end, -1);
        }
    }
    std::ranges::sort(changes);
    std::ptrdiff_t open = 0;
    for (const auto& [time, change] : changes)
        review.Expect((open += change) <= MOST, "master/GashaGroup/gasha_pack.json",
                      "of more than 60 draws at a time players see none");
}

/// Whom players meet when nobody else is there: somebody with a name, for each rank.
void CheckStandIns(Review& review) {
    std::set<std::int32_t> named;
    std::set<std::string> known;
    for (const ghoast_name& row : ghoast_name::data())
        for (const std::int32_t party :
             {row.story_party_id, row.story_party_id2, row.story_party_id3, row.story_party_id4, row.story_party_id5})
            if (party > 0) {
                named.insert(party);
                review.Expect(known.insert(row.name).second, review.PlaceOf(row) + ", name",
                              row.name + " is met with two teams");
            }
    std::int32_t power = 0;
    for (const rating_matching_table& row : rating_matching_table::data()) {
        review.Expect(row.wp_min == std::exchange(power, row.wp_max + 1), review.PlaceOf(row) + ", wp_min",
                      "it begins where the row before it ends");
        const auto first = TryParseNumber<std::int32_t>(row.ghost_id_min_1),
                   last = TryParseNumber<std::int32_t>(row.ghost_id_max_1);
        const std::string place = review.PlaceOf(row) + ", ghost_id_min_1";
        review.Expect(first && last && first <= last, place, "two numbers of parties stand there, the lower one first");
        for (std::int32_t id = first.value_or(0); first && id <= last.value_or(-1); id++)
            if (!story_party::GetData(id) || !named.contains(id)) {
                review.Expect(false, place,
                              "party " + std::to_string(id) + " is missing, or has no name in ghoast_name");
                break; // with a digit too many there would be thousands
            }
    }
}

}

void CheckRules(Review& review) {
    for (const auto check : {CheckBattles, CheckRankingEvents, CheckSkills, CheckClasses, CheckMissions, CheckShops,
                             CheckFilms, CheckDates, CheckFirstDraw, CheckOpenDraws, CheckStandIns})
        check(review);
}
