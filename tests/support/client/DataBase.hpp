#pragma once

#include "data/DataBaseRoot.hpp"
#include "engine/records/Tables.hpp"
#include "support/engine/TestEngine.hpp"

/// Takes the design tables as people write them, without a data server. For tests that only look things up.
inline void LoadWrittenTables(MasterDataManager& manager) {
    const Content& content = Application::Current().GetScenes().GetContent();
    const auto& types = OriginalMasterData::GroupTypes();
    for (std::size_t position = 0; position < types.size(); position++)
        if (const std::string path = "master/" + types[position].file + ".json"; content.Has(path))
            manager.original.Replace(position, types[position].read(PackTables(content.Read(path))));
}

/// The design tables of the engine's content, for tests without scenes.
inline MasterDataManager& AddDataBase(TestEngine& engine) {
    GameObject& object = engine.AddObject("data");
    MasterDataManager& manager = object.Add<MasterDataManager>();
    object.Add<DataBaseRoot>().MasterData = &manager;
    LoadWrittenTables(manager);
    return manager;
}
