#pragma once

#include "content/Sheets.hpp"

// Makers leave out what makes no sense, and tell of it.

/// Rows by their tables.
using MadeTables = std::map<std::string, JsonArray>;

/// The numbers of the cast, from the characters' sheets.
MadeTables MakeCast(const Content& content);

/// Battles, the strays in them, events, and the list of the story, from the sheets of places.
MadeTables MakeStories(const Content& content, const TellMistake& tell);

/// Which battles bring an item, from what they drop: the game sends there whoever lacks it.
MadeTables MakeItemWays(const Content& content, const TellMistake& tell);

/// The boost boards, from how they are laid out.
MadeTables MakeBoards(const Content& content);

/// What features somebody for some days, from the sheets of draws.
MadeTables MakeDraws(const Content& content, const TellMistake& tell);

/// What a character of a level has.
struct Strength {
    std::int32_t health, strike, force, defence;
};
Strength StrengthAt(const Balance& balance, const Balance::Style& style, std::int32_t rarity, std::int32_t level);

/// The columns that the tables of friends and strays share: energies and skills.
void SetSkills(Columns& row, const Balance& balance, const CharacterSheet& sheet);
