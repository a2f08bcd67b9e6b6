#include "ContentCheck.hpp"

#include "battle/rules/AbilityTarget.hpp"
#include "content/WrittenTables.hpp"
#include "data/master/AbilityGroup.hpp"
#include "data/master/OriginalMasterData.hpp"
#include "data/master/TableCheck.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/FileRecords.hpp"

namespace {

/// The last digit says who of a side an effect reaches.
void CheckTargets(const Content& content) {
    constexpr const char* PATH = "master/AbilityGroup/ability_effect_master.json";
    for (const auto& row : FromFile<std::vector<ability_effect_master>>(content, PATH))
        if (row.target < 0 || row.target % 10 > std::int32_t(TargetCharacter::All))
            throw std::runtime_error(Format("{0}: effect {1} reaches nobody", {PATH, row.ability_effect_id}));
}

}

void CheckContent(const Content& content) {
    for (const std::string& path : content.PathsIn())
        if (path.ends_with(".json"))
            FromFile<Json>(content, path);
    for (const OriginalMasterData::GroupType& group : OriginalMasterData::GroupTypes())
        CheckTables(group.file, WrittenTables(content, group.file));
    CheckTargets(content);
}
