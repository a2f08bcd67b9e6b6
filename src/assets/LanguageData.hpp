#pragma once

#include "engine/assets/DataAsset.hpp"
#include "engine/loading/WrittenTexts.hpp"

/// All texts of one language, as they come from the data server.
struct LanguageData : DataAsset {
    Texts texts;
    FIELDS(texts)
};
