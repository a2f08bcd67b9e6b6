#pragma once

#include "assets/holders/HolderBase.hpp"

class ModelOrderData;

/// Holds the models of the characters that menus show.
class CharacterDetailedHolder : public HolderBase {
public:
    FIELDS()

    void AddModelAsset(std::int32_t characterId, Callback onFinish);
    /// Absent when it isn't held.
    std::shared_ptr<const ModelOrderData> GetModelAsset(std::int32_t characterId) const;
};
