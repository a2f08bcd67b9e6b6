#include "engine/text/WrittenTexts.hpp"

#include "engine/core/Content.hpp"
#include "engine/records/Records.hpp"

Texts ReadTexts(const Content& content, const std::string& language, const std::string& beginning) {
    Texts texts;
    for (const std::string& path : content.PathsIn(beginning.empty() ? "texts/" : "texts/" + beginning + ".json"))
        for (const auto& [id, languages] : FromJsonText<std::map<std::string, Texts>>(content.Read(path)))
            if (const auto text = languages.find(language); text != languages.end())
                texts.insert({id, text->second});
    return texts;
}
