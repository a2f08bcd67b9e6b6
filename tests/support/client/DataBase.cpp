#include "support/client/DataBase.hpp"
#include "shell/downloads/MasterDataLoader.hpp"

#include "content/WrittenTables.hpp"
#include "support/engine/ContentFolder.hpp"

void LoadWrittenTables(MasterDataManager& manager) {
    static const OriginalMasterData tables = [] {
        const Content content(CONTENT_FOLDER);
        const auto& types = OriginalMasterData::GroupTypes();
        OriginalMasterData read;
        for (std::size_t position = 0; position < types.size(); position++)
            read.Replace(position, types[position].read(WrittenTables(content, types[position].file)));
        return read;
    }();
    manager.original = tables;
}

MasterDataManager& AddDataBase(TestEngine& engine) {
    GameObject& object = engine.AddObject("data");
    MasterDataManager& manager = object.Add<MasterDataManager>();
    object.Add<DataBaseRoot>().MasterData = &manager;
    LoadWrittenTables(manager);
    return manager;
}
