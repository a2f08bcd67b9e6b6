#pragma once

#include "engine/format/Format.hpp"

#include <string>
#include <vector>

enum class Language { None, Japanese, English, French, Chinese, Portuguese, Spanish };

/// Every text that the player sees, by its id.
class LanguageMasterData {
public:
    /// The language in which the player reads: that of the device.
    static Language ViewLanguage();

    /// In the language shown, with the placeholders filled. An id without a text is returned unchanged.
    static std::string GetLocalizeText(const std::string& id, const std::vector<FormatValue>& arguments = {});
};
