#include "content/Makers.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/FileRecords.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr std::int32_t CORE = 0, CORE_COST = 10; // the panel that leads to the next class costs as much as some others
constexpr std::size_t WAYS = 6;                  // into a panel, at most

/// What the layout says of a panel beside its place.
struct PanelSheet {
    std::int32_t raises = 0;         // a parameter
    std::vector<std::int32_t> links; // any of them leads to it; a first panel has none
    FIELDS(raises, links)
};

struct LayoutSheet {
    std::vector<std::int32_t> boards; // that are laid out so
    std::vector<PanelSheet> panel_data;
    FIELDS(boards, panel_data)
};

struct LayoutSheets {
    std::vector<LayoutSheet> layout_list;
    FIELDS(layout_list)
};

/// How far each panel is from the nearest first one, which counts as the first step.
std::vector<std::int32_t> Steps(const std::vector<PanelSheet>& panels) {
    std::vector<std::int32_t> steps(panels.size(), 0), reached;
    for (std::size_t i = 0; i < panels.size(); i++)
        if (panels[i].links.empty()) {
            steps[i] = 1;
            reached.push_back(std::int32_t(i));
        }
    for (std::size_t next = 0; next < reached.size(); next++)
        for (std::size_t i = 0; i < panels.size(); i++)
            if (steps[i] == 0 && std::ranges::count(panels[i].links, reached[next]) > 0) {
                steps[i] = steps[std::size_t(reached[next])] + 1;
                reached.push_back(std::int32_t(i));
            }
    return steps;
}

JsonObject LinkRow(std::int32_t id, const PanelSheet& panel) {
    Columns row;
    row.Set("boost_id", id);
    for (std::size_t way = 0; way < WAYS; way++)
        row.Set(Format("boost_unlock_condition{0}", {std::int64_t(way) + 1}),
                way < panel.links.size() ? panel.links[way] : -1);
    return row.values;
}

JsonObject PriceRow(const Balance::Boards& boards, std::int32_t id, const PanelSheet& panel, std::int32_t step,
                    std::int32_t classId) {
    const std::int32_t price = id == CORE ? CORE_COST : step;
    Columns row;
    row.Set("character_class_id", classId).Set("boost_id", id).Set("boost_status1_id", panel.raises);
    const double gain = id == CORE ? 0 : boards.gains.at(std::size_t(panel.raises)) * step * (classId + 3) / 4;
    row.Set("boost_status1_param", std::int32_t(std::ceil(gain)));
    const std::int32_t pieces = (price + 1) / 2 * classId;
    // What every battle brings costs more than what must be looked for.
    row.Set("boost_cost_zeny", boards.zeny * price * classId * classId);
    row.Set("boost_cost_vzpt", boards.vzpt * pieces * classId);
    constexpr std::int32_t MATERIAL = 20;
    row.Set("boost_cost_material1_type", MATERIAL).Set("boost_cost_material1_num", pieces);
    row.Set("boost_cost_material1_id", boards.materials.at(std::size_t(panel.raises)));
    for (const std::int64_t free : {2, 3, 4})
        row.Set(Format("boost_cost_material{0}_id", {free}), -1);
    return row.values;
}

}

MadeTables MakeBoards(const Content& content) {
    const Balance balance = Balance::Read(content);
    const auto sheets = FromFile<LayoutSheets>(content, "data/ui/boostboards.json");
    MadeTables tables;
    JsonArray prices;
    for (const LayoutSheet& layout : sheets.layout_list) {
        const std::vector<std::int32_t> steps = Steps(layout.panel_data);
        for (const std::int32_t board : layout.boards) {
            JsonArray links;
            for (std::size_t i = 0; i < steps.size(); i++) {
                links.emplace_back(LinkRow(std::int32_t(i), layout.panel_data[i]));
                prices.emplace_back(PriceRow(balance.boards, std::int32_t(i), layout.panel_data[i], steps[i], board));
            }
            Columns row;
            row.Set("boost_panel_master_id", board).Set("table", std::move(links));
            tables["boost_panel_master"].emplace_back(row.values);
        }
    }
    for (std::int32_t rarity = 0; rarity < std::int32_t(balance.rarities.size()); rarity++) {
        Columns row;
        row.Set("boost_param_master_id", rarity + 1).Set("table", prices);
        tables["boost_param_master"].emplace_back(row.values);
    }
    return tables;
}
