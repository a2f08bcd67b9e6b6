#pragma once

#include "data/DataBaseRoot.hpp"
#include "support/engine/TestEngine.hpp"

/// For tests that need the design tables, but no scenes.
inline MasterDataManager& AddDataBase(TestEngine& engine) {
    GameObject& object = engine.AddObject("data");
    MasterDataManager& manager = object.Add<MasterDataManager>();
    object.Add<DataBaseRoot>().MasterData = &manager;
    return manager;
}
