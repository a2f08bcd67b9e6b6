#include "rules/gacha/GashaRates.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/texts/NumberedText.hpp"
#include "rules/gacha/GashaFunction.hpp"

#include <algorithm>

using Zephyk::Api::GashaInfo;

namespace {

constexpr std::int32_t LEAST_STEPS = 3; // two are a first draw at a special price

bool IsStepup(const std::vector<GashaInfo>& open) {
    return open.size() == 1 && open[0].maxStep >= LEAST_STEPS;
}

/// Those of the series that are there at the same time as the open one.
std::vector<gasha_pack> PacksBeside(const GashaInfo& open) {
    std::vector<gasha_pack> packs;
    const auto known = gasha_pack::GetData(open.gashaPackId);
    for (const gasha_pack& pack : gasha_pack::data())
        if (known && pack.gasha_series_id == open.gashaSeriesId && pack.begin_date == known->begin_date &&
            pack.end_date == known->end_date)
            packs.push_back(pack);
    return packs;
}

/// Some of the draws may come from a better table.
void AddTables(GashaRates::Page& page, const gasha_pack& pack) {
    std::vector<gasha_table> tables = GashaFunction::TablesOf(pack);
    if (tables.empty())
        return;
    if (tables.size() == 1)
        return page.choices.push_back({"", pack, tables[0]});
    tables.resize(2);
    std::ranges::stable_sort(tables, std::greater(), &gasha_table::lottery_num);
    const std::int32_t draws = GashaFunction::GetLotteryNum(pack);
    for (const gasha_table& table : tables)
        page.choices.push_back({Localized("GSH_0512", {draws, table.lottery_num}), pack, table});
}

/// The first draw may have a price of its own.
void AddPrices(GashaRates::Page& page, const std::vector<gasha_pack>& packs, const std::vector<GashaInfo>& open) {
    constexpr std::array NAMES{"GSH_0509", "GSH_0510"};
    for (std::size_t step = 0; step < NAMES.size(); step++)
        for (const gasha_pack& pack : packs)
            if (const auto tables = GashaFunction::TablesOf(pack);
                pack.step_number == int(step) + 1 && page.choices.size() == step && !tables.empty())
                page.choices.push_back({Localized(NAMES[step]), pack, tables[0]});
    if (page.choices.size() < NAMES.size()) {
        page.choices.clear();
        return AddTables(page, packs[0]);
    }
    for (const GashaInfo& info : open)
        if (info.maxStep == int(NAMES.size()) && info.stepNumber == info.maxStep)
            page.first = page.choices.size() - 1;
}

std::vector<GashaRates::Page> StepsOf(const std::vector<gasha_pack>& packs) {
    constexpr std::int32_t FIRST_NAME = 801;
    std::vector<GashaRates::Page> pages;
    for (std::int32_t step = 1; const gasha_pack& pack : packs)
        if (pack.step_number == step) {
            AddTables(pages.emplace_back(GashaRates::Page{.name = NumberedText("GSH_{0:D4}", FIRST_NAME + step - 1)}),
                      pack);
            step++;
        }
    return pages;
}

}

std::vector<GashaRates::Page> GashaRates::PagesOf(const std::vector<GashaInfo>& open) {
    std::vector<gasha_pack> one = open.empty() ? std::vector<gasha_pack>() : PacksBeside(open[0]), many;
    std::ranges::stable_sort(one, {}, &gasha_pack::step_number);
    if (IsStepup(open))
        return StepsOf(one);
    const auto isSingle = [](const gasha_pack& pack) { return GashaFunction::GetLotteryNum(pack) < 2; };
    std::ranges::remove_copy_if(one, std::back_inserter(many), isSingle);
    std::erase_if(one, std::not_fn(isSingle));
    std::vector<Page> pages;
    if (!one.empty())
        AddPrices(pages.emplace_back(Page{.name = Localized("CMN_0116")}), one, open);
    if (!many.empty())
        AddTables(pages.emplace_back(Page{.name = Localized("GSH_0511", {GashaFunction::GetLotteryNum(many[0])})}),
                  many[0]);
    return pages;
}

std::size_t GashaRates::FirstPage(const std::vector<GashaInfo>& open) {
    return IsStepup(open) ? std::size_t(std::max(open[0].stepNumber - 1, 0)) : 0;
}

std::string GashaRates::AttentionOf(const Choice& choice) {
    const std::int32_t draws = GashaFunction::GetLotteryNum(choice.pack), here = choice.table.lottery_num;
    const std::int32_t fewer = std::min(draws - here, here);
    return Localized(Format("GSH_{0:D4}", {choice.table.notice_text_id}), {fewer, draws, draws - fewer});
}

std::vector<GashaRates::Row> GashaRates::RowsOf(const gasha_table& table) {
    std::vector<Row> rows;
    double whole = 0;
    for (const gasha_table_item& item : gasha_table_item::data())
        if (item.gasha_table_id == table.ID())
            whole += item.weight;
    for (const gasha_table_item& item : gasha_table_item::data())
        if (item.gasha_table_id == table.ID())
            Guard("odds", [&] {
                const auto letter = ExpectRow<item_shard>(item.item_id, "想定外のitem_id:{0}");
                CharacterParameterGenerator::Property(item.item_id);
                rows.push_back({NumberedText("GOP_{0:D4}", letter->name_id), item.item_id, item.item_num,
                                item.weight * 100 / whole});
            });
    return rows;
}

std::array<double, 3> GashaRates::SumsOf(const std::vector<Row>& rows) {
    std::array<double, 3> sums{};
    for (const Row& row : rows)
        sums.at(std::size_t(CharacterParameterGenerator::Property(row.characterId)->character_gasha_category)) +=
            row.percent;
    return sums;
}

std::string GashaRates::PercentText(double percent) {
    return Localized("CMN_0404", {FormatNumber(percent, "0.###")});
}
