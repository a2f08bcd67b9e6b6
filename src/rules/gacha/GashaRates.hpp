#pragma once

#include "data/master/GashaGroup.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"

#include <array>

/// What a series gives, and how often. It comes from the rows that the server draws from.
struct GashaRates {
    /// A table of a pack, where the player can look at two of them: the better one, or that of another price.
    struct Choice {
        std::string name; // empty where it is the only one
        gasha_pack pack;
        gasha_table table;
    };
    /// One spin, ten, or a step.
    struct Page {
        std::string name;
        std::vector<Choice> choices;
        std::size_t first = 0; // of the choices: what holds for the player now
    };
    struct Row {
        std::string name;
        std::int32_t characterId = -1, itemNum = 0;
        double percent = 0;
    };

    /// Of the series whose open packs these are.
    static std::vector<Page> PagesOf(const std::vector<Zephyk::Api::GashaInfo>& open);
    /// The page to begin with.
    static std::size_t FirstPage(const std::vector<Zephyk::Api::GashaInfo>& open);
    /// How many draws this is about.
    static std::string AttentionOf(const Choice& choice);

    /// In the order of the table. A character that the client doesn't know is left out, and logged.
    static std::vector<Row> RowsOf(const gasha_table& table);
    /// By how rare the characters are, from the most frequent on.
    static std::array<double, 3> SumsOf(const std::vector<Row>& rows);
    static std::string PercentText(double percent);
};
