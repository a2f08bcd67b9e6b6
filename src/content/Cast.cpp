#include "content/Makers.hpp"
#include "engine/core/Within.hpp"
#include "engine/format/Format.hpp"

#include <algorithm>

namespace {

using Pair = std::array<std::int32_t, 2>;

/// A value at a level between 1 and 999. It also takes a step each ten levels, and a leap at the end.
std::int32_t At(Pair value, std::int32_t level) {
    const auto [first, last] = value;
    const double steps = level == 999 ? 100 : level / 10;
    return first + std::int32_t((level - 1) / 998.0 * (last - first) + last * 0.002 * steps);
}

struct Range {
    Pair health, strike, force, defence;
};

Range RangeOf(const Balance& balance, const Balance::Style& style, std::int32_t rarity) {
    const auto scale = [](Pair pair, std::int32_t percent) {
        return Pair{pair[0] * percent / 100, pair[1] * percent / 100};
    };
    const std::int32_t percent = FromBalance(balance.rarities, rarity, "rarity");
    const Pair strike = scale(style.strike, percent);
    return {scale(style.health, percent), strike, scale(strike, style.force), scale(style.defence, percent)};
}

JsonObject PropertyRow(const Balance& balance, const CharacterSheet& sheet) {
    const std::int32_t id = sheet.id, style = FromBalance(balance.styles, sheet.style).id;
    const std::string nameId = Format("CRN_{0:D4}", {id});
    Columns row = balance.rows.at("character_property_master");
    row.Set("character_id", id).Set("character_group_id", id).Set("character_summary_name_id", id);
    row.Set("character_standard_name_id", nameId).Set("character_status_name_id", nameId);
    constexpr std::int32_t HIGHEST_CATEGORY = 2; // of those that a draw's film tells apart
    row.Set("character_rarity", sheet.rarity);
    row.Set("character_gasha_category", std::min(sheet.rarity, HIGHEST_CATEGORY));
    row.Set("character_attribute_id", FromBalance(balance.elements, sheet.element).attribute);
    row.Set("character_battlestyle", style).Set("character_scene1_id", FromBalance(balance.homes, sheet.home));
    row.Set("character_gender", sheet.gender).Set("character_organization", sheet.organization);
    row.Set("character_card_number", Format("{0:D4}", {id})).Set("character_asset_name", sheet.asset);
    if (!sheet.makesFriends)
        row.Set("friendship_table_id", -1);
    return row.values;
}

JsonObject SpecRow(const Balance& balance, const CharacterSheet& sheet) {
    const Balance::Style& style = FromBalance(balance.styles, sheet.style);
    Columns row = balance.rows.at("character_spec_master_novir");
    row.Set("character_id", sheet.id);
    row.Set("boost_param_master_id", sheet.rarity + 1).Set("boost_class_up_master_id", sheet.rarity + 1);
    const Range range = RangeOf(balance, style, sheet.rarity);
    const auto set = [&](const std::string& column, Pair value) {
        row.Set(column + "_min", value[0]).Set(column + "_max", value[1]);
    };
    set("health", range.health);
    set("strike_atk", range.strike);
    set("force_atk", range.force);
    set("strike_def", range.defence);
    set("force_def", range.defence);
    row.Set("dodge_prob", style.dodge);
    SetSkills(row, balance, sheet);
    for (std::int32_t passive = 1; passive <= 3; passive++)
        row.Set("passive_skill_id" + std::to_string(passive), 30000 + 10 * style.id + passive);
    return row.values;
}

}

Strength StrengthAt(const Balance& balance, const Balance::Style& style, std::int32_t rarity, std::int32_t level) {
    const Range range = RangeOf(balance, style, rarity);
    return {At(range.health, level), At(range.strike, level), At(range.force, level), At(range.defence, level)};
}

/// Everybody brings one energy of each kind, and the rarer ones some more.
void SetSkills(Columns& row, const Balance& balance, const CharacterSheet& sheet) {
    const Balance::Style& style = FromBalance(balance.styles, sheet.style);
    const Balance::Element& element = FromBalance(balance.elements, sheet.element);
    for (std::int32_t kind = 0; kind < 3; kind++)
        row.Set("cosmo_id" + std::to_string(kind + 1), 1 + 3 * kind + sheet.id % 3);
    for (std::int32_t i = 0; i < std::min(sheet.rarity, 2); i++)
        row.Set("cosmo_id" + std::to_string(i + 4), style.energies[std::size_t(i)]);
    for (std::int32_t slot = 0; slot < 3; slot++) {
        const std::string skill = std::string("charge_skill_") + "abc"[slot];
        row.Set(skill + "_id", 10 * sheet.id + slot + 1).Set(skill + "_attribute_id", element.attribute);
        row.Set(skill + "_cool_time", style.coolTimes[std::size_t(slot)]);
    }
    row.Set("team_skill_id", 10000 + element.id);
}

MadeTables MakeCast(const Content& content) {
    const Balance balance = Balance::Read(content);
    const std::map<std::string, CharacterSheet> byName = CharacterSheet::ReadAll(content);
    std::vector<CharacterSheet> cast;
    for (const auto& [name, sheet] : byName)
        cast.push_back(sheet);
    std::ranges::sort(cast, {}, &CharacterSheet::id);

    MadeTables tables;
    for (const CharacterSheet& sheet : cast)
        Within("characters/" + sheet.asset + ".json", [&] {
            tables["character_property_master"].emplace_back(PropertyRow(balance, sheet));
            tables["character_spec_master_novir"].emplace_back(SpecRow(balance, sheet));
            Columns element;
            element.Set("id", sheet.id).Set("character_id", sheet.id);
            element.Set("element_id", FromBalance(balance.elements, sheet.element).id);
            tables["character_element_correlation_master"].emplace_back(element.values);
        });
    return tables;
}
