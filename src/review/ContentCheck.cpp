#include "review/ContentCheck.hpp"

#include "content/WrittenTables.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/master/TableCheck.hpp"
#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/text/AddPart.hpp"
#include "review/Review.hpp"
#include "shell/downloads/MasterDataLoader.hpp"

namespace {

/// Throws when they can't be loaded.
OriginalMasterData ReadTables(const Content& content) {
    OriginalMasterData tables;
    for (std::size_t position = 0; const OriginalMasterData::GroupType& group : OriginalMasterData::GroupTypes()) {
        const std::string text = WrittenTables(content, group.file);
        CheckTables(group.file, text);
        tables.Replace(position++, group.read(text));
    }
    return tables;
}

/// Throws all mistakes at once, a line each.
void ExpectNone(const std::vector<std::string>& mistakes) {
    std::string lines;
    for (const std::string& mistake : mistakes)
        AddPart(lines, "\n", mistake);
    if (!lines.empty())
        throw std::runtime_error(lines);
}

}

void CheckContent(const Content& content) {
    for (const std::string& path : content.PathsIn())
        if (path.ends_with(".json"))
            FromFile<Json>(content, path);

    Application application({}, {}); // rules ask the tables as the game does
    GameObject& object = application.GetScenes().Persistent().Root().AddChild("data");
    auto& manager = object.Add<MasterDataManager>();
    object.Add<DataBaseRoot>().MasterData = &manager;

    Review sheets(content);
    CheckSheets(sheets);
    ExpectNone(sheets.Mistakes());

    manager.original = ReadTables(content);
    Review review(content);
    for (const auto check : {CheckIds, CheckItems, CheckTexts, CheckFiles})
        check(review);
    ExpectNone(review.Mistakes());
    CheckRules(review);
    ExpectNone(review.Mistakes());
}
