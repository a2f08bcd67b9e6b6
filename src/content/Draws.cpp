#include "content/Makers.hpp"
#include "engine/records/FileRecords.hpp"

#include <algorithm>

namespace {

/// Writes the rows of a draw.
class DrawMaker {
public:
    DrawMaker(const Balance& balance, const std::map<std::string, CharacterSheet>& cast, const DrawSheet& draw,
              MadeTables& tables)
        : balance(balance), cast(cast), draw(draw), tables(tables) {}

    void Add() {
        Columns series = balance.rows.at("gasha_series");
        series.Set("gasha_series_id", draw.id).Set("gasha_series_name_id", draw.id).Set("info_uri", draw.news);
        series.Set("begin_date", draw.begins).Set("end_date", draw.ends);
        tables["gasha_series"].emplace_back(series.values);

        constexpr std::int32_t SAME_ODDS = 520, ONE_HERO = 521, GIFT = 2; // what is said of the odds
        AddPack(1, draw.price, -1);
        AddTable(1, 1, SAME_ODDS, 1, balance.draws.any);
        AddPack(2, draw.priceOfTen, GIFT);
        AddTable(2, 2, ONE_HERO, 9, balance.draws.any);
        AddTable(3, 2, ONE_HERO, 1, balance.draws.heroes);
    }

private:
    void AddPack(std::int32_t number, std::int32_t price, std::int32_t gift) {
        Columns pack = balance.rows.at("gasha_pack");
        for (const char* const column : {"gasha_pack_id", "gasha_pack_name_id", "gasha_pack_detail_id"})
            pack.Set(column, draw.PackId(number));
        pack.Set("gasha_pack_type", number - 1).Set("gasha_series_id", draw.id);
        pack.Set("consume_item_num", price).Set("reward_pack_id", gift);
        pack.Set("begin_date", draw.begins).Set("end_date", draw.ends);
        tables["gasha_pack"].emplace_back(pack.values);
    }

    void AddTable(std::int32_t number, std::int32_t pack, std::int32_t notice, std::int32_t draws,
                  const std::vector<std::int32_t>& odds) {
        Columns table;
        table.Set("gasha_table_id", draw.PackId(number)).Set("gasha_pack_id", draw.PackId(pack));
        table.Set("notice_text_id", notice).Set("lottery_num", draws);
        tables["gasha_table"].emplace_back(table.values);
        for (const bool isFeatured : {true, false})
            for (const auto& [name, sheet] : cast)
                Within("characters/" + sheet.asset + ".json", [&] {
                    if (IsIn(draw.featured, name) == isFeatured && FromBalance(odds, sheet.rarity, "rarity") > 0)
                        AddLot(draw.PackId(number), name, sheet, odds);
                });
    }

    /// All of a rarity share its odds.
    void AddLot(std::int32_t table, const std::string& name, const CharacterSheet& sheet,
                const std::vector<std::int32_t>& odds) {
        constexpr std::int32_t OFTEN = 3;
        const auto rarity = std::size_t(sheet.rarity);
        std::int32_t shares = 0;
        for (const auto& [other, one] : cast)
            if (one.rarity == sheet.rarity)
                shares += IsIn(draw.featured, other) ? OFTEN : 1;
        const bool isFeatured = IsIn(draw.featured, name);
        Columns lot = balance.rows.at("gasha_table_item");
        lot.Set("gasha_table_id", table).Set("gasha_item_id", sheet.id).Set("item_id", sheet.id);
        lot.Set("pickup_flag", int(isFeatured)).Set("featured_flag", int(isFeatured));
        lot.Set("new_flag", int(IsIn(draw.newcomers, name))).Set("item_num", balance.draws.letters.at(rarity));
        lot.Set("weight", odds[rarity] / shares * (isFeatured ? OFTEN : 1));
        tables["gasha_table_item"].emplace_back(lot.values);
    }

    static bool IsIn(const std::vector<std::string>& names, const std::string& name) {
        return std::ranges::count(names, name) > 0;
    }

    const Balance& balance;
    const std::map<std::string, CharacterSheet>& cast;
    const DrawSheet& draw;
    MadeTables& tables;
};

}

MadeTables MakeDraws(const Content& content, const TellMistake& tell) {
    const Balance balance = Balance::Read(content);
    const std::map<std::string, CharacterSheet> cast = CharacterSheet::ReadAll(content);
    MadeTables tables;
    for (const auto& [path, draw] : DrawSheet::ReadAll(content)) {
        for (const auto& names : {draw.featured, draw.newcomers})
            for (const std::string& name : names)
                if (!cast.contains(name))
                    tell(path + ": nobody is called " + name);
        DrawMaker(balance, cast, draw, tables).Add();
    }
    return tables;
}
