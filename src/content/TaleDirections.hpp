#pragma once

#include "content/TaleWords.hpp"

/// Words without commas between them, or several between quotes.
std::vector<std::string> WordsOf(const std::string& text);

/// What a direction of these words does. Throws when there is none such.
std::vector<AdvRow> RowsOf(const std::vector<std::string>& said, const TaleWords& words, TaleNeeds& needs);
