#include "content/Makers.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/FileRecords.hpp"

#include <algorithm>
#include <functional>
#include <stdexcept>
#include <utility>

namespace {

constexpr std::size_t PARTY = 6;
constexpr std::size_t FIGHTERS = 3; // of them; the others wait

/// Categories and ids of what battles leave behind, by the rows of "story_item_drop".
using Drops = std::map<std::int32_t, std::vector<std::pair<std::int32_t, std::int32_t>>>;

/// Each of these rows is written by itself.
Drops ReadDrops(const Content& content) {
    constexpr std::int64_t PLACES = 9;
    constexpr const char* PATH = "master/StoryGroup/story_item_drop.json";
    Drops drops;
    for (const auto& row : FromFile<std::vector<std::map<std::string, std::int32_t>>>(content, PATH)) {
        const auto cell = [&row](const std::string& column) {
            const auto found = row.find(column);
            if (found == row.end())
                throw std::runtime_error(std::string(PATH) + ": a row lacks " + column);
            return found->second;
        };
        for (std::int64_t place = 1; place <= PLACES; place++)
            if (const std::string item = Format("story_drop_item{0}_", {place}); cell(item + "item_category") > 0)
                drops[cell("story_item_drop_id")].emplace_back(cell(item + "item_category"), cell(item + "id"));
    }
    return drops;
}

/// In the order of `StoryType`.
constexpr std::array KINDS{"story", "opening", "event", "training", "ranking", "lesson"};

/// Writes the rows of single battles and parties.
class StoryMaker {
public:
    explicit StoryMaker(const Content& content)
        : balance(Balance::Read(content)), cast(CharacterSheet::ReadAll(content)), drops(ReadDrops(content)) {}

    /// What can't be made of it: the rows go on without.
    void Check(const BattleSheet& battle, const std::string& place, const TellMistake& tell) const {
        for (const auto& names : {battle.strays, battle.friends})
            for (const std::string& name : names)
                if (!name.empty() && !cast.contains(name))
                    tell(place + ": nobody is called " + name);
        if (battle.kind != "party" && std::ranges::count(KINDS, battle.kind) == 0)
            tell(place + ": no kind of battle is called " + battle.kind);
    }

    void AddBattle(const BattleSheet& battle, std::int32_t difficulty = 0) {
        AddParty(battle, battle.id, battle.strays);
        if (!battle.friends.empty()) {
            BattleSheet friends;
            friends.health = friends.attack = 0.72;
            AddParty(friends, battle.id + 1, battle.friends);
        }
        if (battle.kind != "party")
            AddBattleRow(battle, difficulty);
    }

    const Balance balance;
    MadeTables tables;
    JsonArray ways; // to the battles that bring an item

private:
    void AddBattleRow(const BattleSheet& battle, std::int32_t difficulty) {
        const auto kind = std::ranges::find(KINDS, battle.kind);
        Columns row = balance.rows.at("story_master");
        row.Set("story_master_id", battle.id).Set("enemy_story_party_id", battle.id);
        row.Set("story_type", std::int32_t(kind == KINDS.end() ? 0 : kind - KINDS.begin()))
            .Set("difficulty_type", difficulty);
        row.Set("display_difficulty_type", ExpectedPower(battle.level));
        row.Set("consumption_stamina", battle.stamina).Set("battle_stage_id", battle.stage);
        if (battle.challenges.empty())
            throw std::runtime_error("challenges: there is none");
        row.Set("story_challenge_master_id",
                battle.challenges.at(std::min(std::size_t(difficulty), battle.challenges.size() - 1)));
        if (battle.after > 0) // or it is won already, and the one before it is new
            row.Set("story_unlock_id", 2)
                .Set("story_unlock_param1", battle.after)
                .Set("story_unlock_param2", battle.id);
        if (battle.isTold && difficulty == 0) {
            row.Set("after_story_demo_id", battle.id + 40);
            if (battle.kind != "event")
                row.Set("before_story_demo_id", battle.id + 10);
        }
        row.Set("story_first_drop_table_id", difficulty + 1).Set("story_item_drop_table_win_id", battle.drops);
        row.Set("try_count_max_day", battle.tries).Set("show_dialog_flag", int(battle.isNew));
        row.Set("skip_ticket_use_enable", int(battle.kind != "lesson"));
        row.FromJson(Json(battle.columns.values));
        tables["story_master"].emplace_back(row.values);
        if (difficulty == 0 && (battle.kind == "story" || battle.kind == "event" || battle.kind == "training"))
            AddWays(battle);
    }

    /// The harder difficulties bring the same.
    void AddWays(const BattleSheet& battle) {
        constexpr std::int32_t BUTTONS = 2, THREAD = 24;
        const auto found = drops.find(battle.drops);
        Drops::mapped_type items = found == drops.end() ? Drops::mapped_type() : found->second;
        if (battle.buttons > 1)
            items.emplace_back(BUTTONS, 0);
        if (battle.thread > 1)
            items.emplace_back(THREAD, 0);
        for (const auto& [category, id] : items) {
            Columns row;
            row.Set("mode", Format("{0}_{1}_{2}", {battle.id, category, id}));
            row.Set("item_category", category).Set("item_id", id).Set("story_id", battle.id);
            ways.emplace_back(row.values);
        }
    }

    /// What a friend adds to the power of a party.
    double PowerAt(const Balance::Style& style, std::int32_t rarity, std::int32_t level, std::int32_t stars) const {
        const auto [health, strike, force, defence] = StrengthAt(balance, style, rarity, level);
        const double grown = 1 + FromBalance(balance.stars, stars, "stars");
        return grown * (health / 40.0 + (strike + force) / 5.0 + defence / 2.0) + 40 * style.dodge + 8 +
               12 * SkillLevelAt(level);
    }

    static std::int32_t SkillLevelAt(std::int32_t level) { return 1 + level / 50; }

    /// What the list says of a battle: with that power parties win 70 of 100, as measured.
    std::int32_t ExpectedPower(std::int32_t level) const {
        const double beginners = PARTY * PowerAt(FromBalance(balance.styles, "striker"), 0, 1, 0);
        return std::int32_t(beginners) + 7 * level * (200 + level) / 1000;
    }

    void AddParty(const BattleSheet& battle, std::int32_t id, const std::vector<std::string>& members) {
        Columns row = balance.rows.at("story_party");
        row.Set("story_party_id", id);
        if (battle.kind == "lesson" || battle.kind == "opening") // whoever learns is the faster one
            row.Set("story_party_marrowfall_min", 0).Set("story_party_marrowfall_max", 50);
        const std::size_t last = std::min(members.size(), FIGHTERS) - 1;
        double power = 0; // of a player's party with three such fighters, and three that have hardly grown
        for (std::size_t i = 0; i < members.size(); i++) {
            const auto sheet = cast.find(members[i]);
            if (sheet == cast.end()) // a gap
                continue;
            const std::int32_t fighterId = 10 * id + std::int32_t(i) + 1;
            Within("characters/" + sheet->second.asset + ".json",
                   [&] { AddFighter(battle, fighterId, sheet->second, battle.great > 0 && i == last); });
            const Balance::Style& style = FromBalance(balance.styles, sheet->second.style);
            const std::int32_t rarity = sheet->second.rarity;
            power += (PowerAt(style, rarity, battle.level, battle.stars) + PowerAt(style, rarity, 1, 0)) / 2;
            row.Set(Format("story_party_story_character{0}_id", {std::int64_t(i) + 1}), fighterId);
        }
        row.Set("ghost_power_min", std::int32_t(power * 0.99)).Set("ghost_power_max", std::int32_t(power * 1.01));
        tables["story_party"].emplace_back(row.values);
    }

    void AddFighter(const BattleSheet& battle, std::int32_t id, const CharacterSheet& sheet, bool isGreat) {
        constexpr std::int32_t HIGHEST_CLASS = 6;
        const Balance::Style& style = FromBalance(balance.styles, sheet.style);
        const double stars = 1 + FromBalance(balance.stars, battle.stars, "stars");
        const auto [health, strike, force, defence] = StrengthAt(balance, style, sheet.rarity, battle.level);
        const auto grown = [&](std::int32_t value) { return std::int32_t(value * stars); };

        Columns row = balance.rows.at("story_character_master");
        row.Set("story_character_id", id).Set("miasma_type", int(isGreat));
        row.Set("base_character_id", sheet.id).Set("story_character_name_id", sheet.id);
        row.Set("story_character_level", battle.level).Set("story_character_star", battle.stars);
        row.Set("story_character_class", std::min(battle.stars / 2, HIGHEST_CLASS)).Set("rarity", sheet.rarity);
        row.Set("attribute_id", FromBalance(balance.elements, sheet.element).attribute).Set("battlestyle", style.id);
        row.Set("health", std::int32_t(grown(health) * (isGreat ? battle.great : battle.health)));
        row.Set("strike_atk", std::int32_t(grown(strike) * battle.attack));
        row.Set("force_atk", std::int32_t(grown(force) * battle.attack));
        row.Set("strike_def", grown(defence)).Set("force_def", grown(defence)).Set("dodge_prob", style.dodge);
        SetSkills(row, balance, sheet);
        for (const std::string skill : {"charge_skill_a", "charge_skill_b", "charge_skill_c"})
            row.Set(skill + "_level", SkillLevelAt(battle.level));
        row.Set("passive_skill_id1", 30001 + 10 * style.id);
        row.Set("zeny", battle.buttons * (50 + 10 * battle.level)).Set("vzpt", battle.thread * (1 + battle.level / 20));
        row.Set("card_id", Format("{0:D4}_0001", {sheet.id})).Set("assist_phrase_id", sheet.id - 1);
        tables["story_character_master"].emplace_back(row.values);
    }

    const std::map<std::string, CharacterSheet> cast;
    const Drops drops;
};

/// The one that closes an area.
const BattleSheet& LastOf(const PlaceSheet& place) {
    const auto last =
        std::find_if_not(place.battles.rbegin(), place.battles.rend(), std::mem_fn(&BattleSheet::isExtra));
    if (last == place.battles.rend())
        throw std::runtime_error(Format("area {0} has only extra battles", {place.area}));
    return *last;
}

/// The areas of the story. Each battle is fought at four difficulties, and opens after the one before; whoever has won
/// them all finds them again, harder. Extra ones change nothing for those that follow.
void AddAreas(StoryMaker& maker, const std::vector<PlaceSheet>& areas) {
    const std::map<std::string, Columns>& rows = maker.balance.rows;
    static constexpr std::array LEVEL_COLUMNS{"normal_display_Lv", "hard_display_Lv", "veryhard_display_Lv",
                                              "god_display_Lv"};
    static constexpr std::array BATTLE_COLUMNS{"story_master_normal_id", "story_master_hard_id",
                                               "story_master_zephyk_id", "story_master_despair_id"};
    std::array<std::int32_t, 4> before{-1};
    for (std::size_t harder = 1; harder < before.size(); harder++)
        before[harder] = areas.back().IdOf(LastOf(areas.back()), std::int32_t(harder) - 1);

    for (const PlaceSheet& place : areas) {
        if (place.levels.size() < LEVEL_COLUMNS.size())
            throw std::runtime_error(place.file + ", levels: each difficulty has its own");
        Columns area = rows.at("story_area");
        area.Set("screen_display_id", place.area).Set("story_chapter_id", place.area);
        for (std::size_t i = 0; i < LEVEL_COLUMNS.size(); i++)
            area.Set(LEVEL_COLUMNS[i], place.levels[i][0]);
        maker.tables["story_area"].emplace_back(area.values);

        std::int32_t step = 0;
        for (std::size_t index = 0; index < place.battles.size(); index++) {
            BattleSheet battle = place.battles[index];
            battle.isNew = index == 0;
            const std::int32_t number = place.NameNumber(index);
            const auto strays = std::ranges::count_if(battle.strays, std::not_fn(&std::string::empty));
            battle.health = strays == 1 ? 1.8 : strays == 2 ? 1.2 : 0.85;
            battle.attack = strays == 2 ? 0.75 : 0.7;

            Columns row = rows.at("story_main");
            row.Set("id", number).Set("story_chapter_id", place.area);
            row.Set("story_episode_id", battle.number).Set("creative_image_id", place.area);
            row.Set("story_episode_name_id", number).Set("story_episode_detail_id", number);
            row.Set("image_flag", int(battle.number == LastOf(place).number));
            for (std::size_t difficulty = 0; difficulty < before.size(); difficulty++) {
                const auto [firstLevel, more] = place.levels[difficulty];
                battle.id = place.IdOf(battle, std::int32_t(difficulty));
                battle.level = firstLevel + more * step;
                battle.stars = 3 * std::int32_t(difficulty);
                battle.stamina = 5 + 5 * std::int32_t(difficulty);
                battle.after = before[difficulty];
                if (!battle.isExtra)
                    before[difficulty] = battle.id;
                Within(place.PlaceOf(index), [&] { maker.AddBattle(battle, std::int32_t(difficulty)); });
                row.Set(BATTLE_COLUMNS[difficulty], battle.id);
            }
            maker.tables["story_main"].emplace_back(row.values);
            step += int(!battle.isExtra);
        }
    }
}

/// Its battles open one after the other, at one difficulty.
void AddEvent(StoryMaker& maker, const PlaceSheet& place) {
    const std::map<std::string, Columns>& rows = maker.balance.rows;
    const EventSheet& event = place.event;
    const std::int32_t number = event.RowId();
    Columns top = rows.at("story_top"), category = rows.at("story_event");
    top.Set("id", event.id).Set("localize_name", Format("STR_{0:D4}", {event.TextNumber()}));
    top.Set("title_image_id", event.id).Set("bg_image_id", event.id);
    top.Set("prologue_demo", event.isTold ? event.id : -1);
    maker.tables["story_top"].emplace_back(top.values);
    for (const char* const column : {"id", "story_event_group_id", "story_event_id"})
        category.Set(column, number);
    category.Set("story_event_group_name_id", event.TextNumber()).Set("story_event_part_id", event.id);
    category.Set("event_type", int(event.isForReturners)).Set("event_display_end_date", event.ends);
    for (const std::string difficulty : {"event_display", "hard", "zephyk", "despair"})
        category.Set(difficulty + "_begin_date", event.begins);
    maker.tables["story_event"].emplace_back(category.values);

    std::int32_t before = -1;
    for (std::size_t i = 0; i < place.battles.size(); i++) {
        BattleSheet battle = place.battles[i];
        battle.id = place.IdOf(battle);
        battle.isNew = i == 0;
        battle.after = std::exchange(before, battle.id);
        Within(place.PlaceOf(i), [&] { maker.AddBattle(battle); });
        Columns row = rows.at("story_event_group");
        row.Set("id", event.BattleRowId(battle.number)).Set("story_event_group_id", number);
        row.Set("story_event_episode_id", battle.number).Set("image_flag", int(i + 1 == place.battles.size()));
        row.Set("story_event_episode_name_id", place.NameNumber(i));
        row.Set("story_event_episode_detail_id", place.NameNumber(i));
        row.Set("story_event_story_master_normal_id", battle.id).Set("normal_event_point_num", battle.points);
        row.Set("begin_date", event.begins).Set("end_date", event.ends);
        maker.tables["story_event_group"].emplace_back(row.values);
    }
}

StoryMaker MakeAll(const Content& content, const TellMistake& tell) {
    std::vector<PlaceSheet> places = PlaceSheet::ReadAll(content);
    const auto others = std::ranges::find(places, 0, &PlaceSheet::area);
    StoryMaker maker(content);
    for (const PlaceSheet& place : places)
        for (std::size_t i = 0; i < place.battles.size(); i++)
            maker.Check(place.battles[i], place.PlaceOf(i), tell);
    if (others != places.begin())
        AddAreas(maker, {places.begin(), others});
    for (const PlaceSheet& place : std::ranges::subrange(others, places.end()))
        if (place.event.id > 0)
            AddEvent(maker, place);
        else
            for (std::size_t i = 0; i < place.battles.size(); i++)
                Within(place.PlaceOf(i), [&] { maker.AddBattle(place.battles[i]); });
    return maker;
}

}

MadeTables MakeStories(const Content& content, const TellMistake& tell) {
    return MakeAll(content, tell).tables;
}

MadeTables MakeItemWays(const Content& content, const TellMistake& tell) {
    return {{"item_get_correlation", MakeAll(content, tell).ways}};
}
