#include "engine/loading/WrittenTexts.hpp"

#include "engine/files/Content.hpp"
#include "engine/records/Records.hpp"
#include "engine/text/Translation.hpp"

Texts ReadTexts(const Content& content, const std::string& language, const std::string& beginning) {
    Texts texts;
    const std::string written = content.Read("texts/" + beginning + ".json");
    for (const auto& [id, languages] : FromJsonText<std::map<std::string, Texts>>(written))
        if (const std::string* const text = FindTranslation(languages, language))
            texts.insert({id, *text});
    return texts;
}
