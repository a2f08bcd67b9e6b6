#include "ContentCheck.hpp"

#include "content/WrittenTables.hpp"
#include "data/master/OriginalMasterData.hpp"
#include "data/master/TableCheck.hpp"
#include "engine/records/FileRecords.hpp"

void CheckContent(const Content& content) {
    for (const std::string& path : content.PathsIn())
        if (path.ends_with(".json"))
            FromFile<Json>(content, path);
    for (const OriginalMasterData::GroupType& group : OriginalMasterData::GroupTypes())
        CheckTables(group.file, WrittenTables(content, group.file));
}
