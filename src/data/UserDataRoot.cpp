#include "data/UserDataRoot.hpp"

#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"

UserData& Player() {
    return *UserDataRoot::Instance()->userData;
}

LocalSaveData& Saves() {
    return *UserDataRoot::Instance()->localSaveData;
}
