#pragma once

#include "data/texts/LanguageMasterData.hpp"

/// The text of a family by its number: "BTL_{0:D4}" holds the names of battles. Empty below 0, which is none.
inline std::string NumberedText(const char* family, std::int32_t number) {
    return number < 0 ? "" : Localized(Format(family, {number}));
}
