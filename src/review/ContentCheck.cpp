#include "review/ContentCheck.hpp"

#include "GameTypes.hpp"
#include "content/WrittenTables.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/master/TableCheck.hpp"
#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/text/AddPart.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "review/Review.hpp"
#include "shell/downloads/MasterDataLoader.hpp"

#include <sstream>

namespace {

/// Throws all mistakes at once, a line each.
void ExpectNone(const std::vector<std::string>& mistakes) {
    std::string lines;
    for (const std::string& mistake : mistakes)
        AddPart(lines, "\n", mistake);
    if (!lines.empty())
        throw std::runtime_error(lines);
}

void ReadFile(const Content& content, const std::string& path) {
    if (path.starts_with("characters/"))
        FromFile<CharacterSheet>(content, path);
    else if (path.starts_with("stories/"))
        FromFile<PlaceSheet>(content, path);
    else if (path.starts_with("draws/"))
        FromFile<DrawSheet>(content, path);
    else if (path == "news.json")
        FromFile<std::vector<NoticeSheet>>(content, path);
    else if (path.ends_with(".json"))
        FromFile<Json>(content, path);
}

OriginalMasterData ReadTables(Review& review) {
    OriginalMasterData tables;
    for (const OriginalMasterData::GroupType& group : OriginalMasterData::GroupTypes())
        try {
            const std::string written =
                WrittenTables(review.GetContent(), group.file, std::bind_front(&Review::Tell, &review));
            const std::string readable =
                CheckTables(group.file, written, std::bind_front(&Review::TellOfCell, &review));
            tables.Replace(OriginalMasterData::PositionOf(group.file), group.read(readable));
        } catch (const std::exception& error) {
            review.TellOfMissingTables(error.what());
        }
    return tables;
}

}

void CheckContent(const Content& content, const std::string& told) {
    Application application(GameTypes(), content); // rules ask the tables as the game does
    UseCharacterModels(application);
    GameObject& object = application.GetScenes().Persistent().Root().AddChild("data");
    auto& manager = object.Add<MasterDataManager>();
    object.Add<DataBaseRoot>().MasterData = &manager;

    Review review(content);
    for (const std::string& path : content.PathsIn())
        review.Try([&] { ReadFile(content, path); });
    review.Try([&] { CheckSheets(review); });
    manager.original = ReadTables(review);
    review.ReadRows();
    for (const auto check : {CheckIds, CheckItems, CheckTexts, CheckFiles, CheckShown})
        review.Try([&] { check(review); });
    if (review.HasAllTables())
        review.Try([&] { CheckRules(review); });
    std::istringstream lines(told);
    for (std::string line; std::getline(lines, line);)
        review.Tell(line);
    ExpectNone(review.Mistakes());
}
