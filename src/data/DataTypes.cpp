/*
 * Makes the data classes for items, saves and the player known to the given type table.
 */
#include "data/DataTypes.hpp"

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/loading/SceneFiller.hpp"

void AddDataTypes(TypeTable& types) {
    types.Add<ItemParameter, LocalSaveData, UserData, UserDataRoot>();
}
