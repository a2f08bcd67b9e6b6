#pragma once

#include "assets/holders/HolderBase.hpp"

class DetailedData;
class ModelOrderData;

/// Holds the cards and models of the characters that screens show: the living illustration, the voice, the body.
class CharacterDetailedHolder : public HolderBase {
public:
    FIELDS()

    void AddCardAsset(std::int32_t characterId, Callback onFinish);
    void AddModelAsset(std::int32_t characterId, Callback onFinish);

    // Absent when they aren't held
    std::shared_ptr<const DetailedData> GetCardAsset(std::int32_t characterId) const;
    std::shared_ptr<const ModelOrderData> GetModelAsset(std::int32_t characterId) const;

private:
    enum class AssetTags { Card, Model };
};
