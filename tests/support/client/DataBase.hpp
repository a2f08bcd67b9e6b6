#pragma once

#include "data/DataBaseRoot.hpp"
#include "data/master/MasterGroup.hpp"
#include "support/engine/TestEngine.hpp"

#include <algorithm>

/// The design tables as people write them, without a data server. Parsed once, whatever the number of games.
void LoadWrittenTables(MasterDataManager& manager);

/// Changes the rows of a table, as the next download might: `ChangeRows<LoginBonusGroup>([](login_bonus& row) { … })`.
template <class Group, class Row>
void ChangeRows(void (*change)(Row&)) {
    OriginalMasterData& tables = DataBaseRoot::Instance()->MasterData->original;
    const auto group = std::make_shared<Group>(*static_cast<const Group*>(tables.GroupAt(Group::POSITION).get()));
    auto& table = std::get<MasterTable<Row>>(group->tables);
    std::vector<Row> rows = table.Rows();
    std::ranges::for_each(rows, change);
    table = MasterTable<Row>(std::move(rows));
    tables.Replace(Group::POSITION, group);
}

/// For tests that need the design tables, but no scenes.
MasterDataManager& AddDataBase(TestEngine& engine);
