#pragma once

#include "data/MasterDataManager.hpp"
#include "engine/core/SingletonComponent.hpp"

/// Holds the game's design tables for the whole run.
class DataBaseRoot : public SingletonComponent<DataBaseRoot> {
public:
    Ref<MasterDataManager> MasterData;
    FIELDS(MasterData)
};
