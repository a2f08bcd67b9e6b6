// Writes the tables of another game into a copy of the content, so that more is tried than what ours happen to hold:
// prices and rewards of any kind, more of them, longer lists, and columns that say "none". Each seed is another game.

#include "engine/files/SafeFile.hpp"
#include "engine/records/Json.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "standin/DesignTables.hpp"

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <random>
#include <regex>

namespace {

using master::ItemCategory;

/// Things that a table may name, and how many of them at once.
struct Things {
    std::int32_t kind;
    const char* table; // nothing for a currency, which has no rows
    int most;
};

// Of these both sides know a count. Pieces of equipment, phrases and titles come one by one.
constexpr std::array COUNTED{Things{ItemCategory::STONE, nullptr, 20},
                             Things{ItemCategory::ZENY, nullptr, 5000},
                             Things{ItemCategory::VZ_Point, nullptr, 500},
                             Things{ItemCategory::EXCHANGE, "item_medal", 20},
                             Things{ItemCategory::GASHA_TICKET, "item_gasha_ticket", 2},
                             Things{ItemCategory::GENERIC_MATERIAL, "item_generic_material", 9},
                             Things{ItemCategory::EXP, "item_charaexp_material", 5},
                             Things{ItemCategory::EQUIP_STONE, "item_equip_enhance_stone", 5},
                             Things{ItemCategory::STAMINA_RECOVER, "item_stamina_recover", 3}};

/// What they hold follows from others: who is drawn, whose phrase it is, what a piece takes.
constexpr std::array KEPT{"equipment_unlock", "gasha_table_item", "item_assist_phrase", "item_honor"};
/// Their rows stand for themselves, by the number in their first column.
constexpr std::array LONG{"mission_master", "ranking_event_point_reward", "ranking_event_ranking_reward",
                          "trading_item"};

/// Columns that may say so.
struct None {
    const char *table, *column;
    std::int64_t value;
};
constexpr std::array NONE{None{"item_medal", "num_limit", 0}, None{"item_generic_material", "num_limit", 0},
                          None{"story_challenge_master", "challenge3_id", -1}};

class OtherTables {
public:
    OtherTables(const std::filesystem::path& content, unsigned seed);

    void Write(const std::filesystem::path& file);

private:
    int Below(std::size_t limit) { return static_cast<int>(random() % limit); }
    void ChangeThings(JsonArray& rows);
    void ChangeThings(JsonObject& row);

    std::mt19937 random;
    std::vector<std::vector<std::int64_t>> ids; // of the things above
};

OtherTables::OtherTables(const std::filesystem::path& content, unsigned seed) : random(seed) {
    StandIn::SetDesignContent(Content(content));
    for (const Things& things : COUNTED) {
        std::vector<std::int64_t>& known = ids.emplace_back();
        if (!things.table)
            known.push_back(0);
        else
            for (const StandIn::DesignRow& row : StandIn::DesignTable("ItemGroup", things.table))
                known.push_back(row["item_id"]);
    }
}

/// Beside each of them stand nine more.
void Lengthen(JsonArray& rows) {
    constexpr std::int64_t APART = 1000;
    const JsonArray own = rows;
    for (std::int64_t copy = 1; copy < 10; copy++)
        for (Json row : own) {
            auto& object = *row.As<JsonObject>();
            const std::vector<std::string>& names = object.Names();
            Json& number = *object.Find(names[names.front() == "rows" ? 1 : 0]);
            auto* const counted = number.As<JsonArray>(); // of many rows in one
            *(counted ? counted->front() : number).As<std::int64_t>() += copy * APART;
            rows.push_back(std::move(row));
        }
}

void OtherTables::Write(const std::filesystem::path& file) {
    Json table = Json::Parse(ReadFromDisk(file).value());
    JsonArray& rows = *table.As<JsonArray>();
    const std::string name = file.stem();
    if (!std::ranges::count(KEPT, name))
        ChangeThings(rows);
    for (const None& none : NONE)
        if (name == none.table)
            for (Json& row : rows)
                if (Below(2) == 0)
                    *row.As<JsonObject>()->Find(none.column) = none.value;
    if (std::ranges::count(LONG, name))
        Lengthen(rows);
    WriteToDisk(file, table.ToString());
}

void OtherTables::ChangeThings(JsonArray& rows) {
    for (Json& row : rows)
        if (auto* const object = row.As<JsonObject>())
            ChangeThings(*object);
}

/// A thing stands in three columns behind each other: its kind, which one, and how many.
void OtherTables::ChangeThings(JsonObject& row) {
    const std::vector<std::string>& names = row.Names();
    static const std::regex KIND("item.*(type|category)"), COUNT("num|count");
    for (std::size_t i = 0; i < names.size(); i++) {
        Json& kind = *row.Find(names[i]);
        if (auto* const inner = kind.As<JsonArray>())
            ChangeThings(*inner);
        if (i + 2 >= names.size() || !std::regex_search(names[i], KIND) || !std::regex_search(names[i + 2], COUNT))
            continue;
        const bool isNone = kind == Json(std::int64_t(-1));
        Json& count = *row.Find(names[i + 2]);
        if (isNone ? Below(2) == 0 : count == Json(std::int64_t(0)))
            continue; // some stay empty, and what is free stays free
        const auto drawn = std::size_t(Below(COUNTED.size()));
        kind = std::int64_t(COUNTED[drawn].kind);
        *row.Find(names[i + 1]) = ids[drawn][std::size_t(Below(ids[drawn].size()))];
        count = std::int64_t(1 + Below(std::size_t(COUNTED[drawn].most)));
    }
}

}

int main(int argc, char** argv) {
    if (argc != 3) {
        std::puts("usage: other-tables <copy of the content> <seed>");
        return EXIT_FAILURE;
    }
    const std::filesystem::path content = argv[1];
    OtherTables tables(content, unsigned(std::atoi(argv[2])));
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(content / "master"))
        if (file.is_regular_file())
            files.push_back(file.path());
    std::ranges::sort(files); // the same game on every machine
    for (const std::filesystem::path& file : files)
        tables.Write(file);
    return EXIT_SUCCESS;
}
