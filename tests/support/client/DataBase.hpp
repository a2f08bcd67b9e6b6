#pragma once

#include "data/DataBaseRoot.hpp"
#include "support/engine/TestEngine.hpp"

/// The design tables as people write them, without a data server. Parsed once, whatever the number of games.
void LoadWrittenTables(MasterDataManager& manager);

/// For tests that need the design tables, but no scenes.
MasterDataManager& AddDataBase(TestEngine& engine);
