#include "data/DataTypes.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/loading/SceneFiller.hpp"

void AddDataTypes(TypeTable& types) {
    types.Add<DataBaseRoot>("DataBaseRoot");
    types.Add<ItemParameter>("ItemParameter");
    types.Add<LocalSaveData>("LocalSaveData");
    types.Add<MasterDataLoader>("MasterDataLoader");
    types.Add<MasterDataManager>("MasterDataManager");
    types.Add<UserData>("UserData");
    types.Add<UserDataRoot>("UserDataRoot");
}
