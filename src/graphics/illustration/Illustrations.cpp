#include "graphics/illustration/Illustrations.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "assets/data/DetailedData.hpp"
#include "engine/records/FileRecords.hpp"

namespace {

/// What of a sheet is read here.
struct LivelySheet {
    std::vector<std::string> clips; // in the place of the shared ones of the lowest layer
    FIELDS(clips)
};

void ReplaceAll(std::string& text, std::string_view word, std::string_view by) {
    for (std::size_t at = 0; (at = text.find(word, at)) != std::string::npos; at += by.size())
        text.replace(at, word.size(), by);
}

}

void AddIllustrations(Content& content) {
    const std::string shared = content.Read("templates/illustration.json");
    for (const std::string& asset : content.NamesIn("characters")) {
        const std::string card = "data/" + DetailedData::NameOf(asset) + ".json";
        const std::string illustration = "illustration_" + DetailedData::NumberOf(asset);
        if (!content.Has(card))
            content.Add(card, R"({"class": "DetailedData", "DetailedDataAnimation": ")" + illustration +
                                  R"(", "voiceCueSheet": ")" + VoiceSheetOf(asset) + R"("})");
        const std::string path = "templates/" + illustration + ".json";
        if (content.Has(path))
            continue;
        std::string text = shared;
        ReplaceAll(text, "CHARACTER", asset);
        ReplaceAll(text, "VOICE", VoiceSheetOf(asset));
        LivelySheet sheet;
        Guard("illustration of " + asset,
              [&] { sheet = FromFile<LivelySheet>(content, "characters/" + asset + ".json"); });
        if (!sheet.clips.empty()) {
            Json json = Json::Parse(text);
            json.As<JsonObject>()->Add("AllAnimationClip", JsonArray(sheet.clips.begin(), sheet.clips.end()));
            text = json.ToString();
        }
        content.Add(path, std::move(text));
    }
}
