#include "assets/holders/CharacterDetailedHolder.hpp"

#include "assets/data/DetailedData.hpp"
#include "assets/data/ModelOrderData.hpp"
#include "data/master/CharacterGroup.hpp"

void CharacterDetailedHolder::AddCardAsset(std::int32_t characterId, Callback onFinish) {
    if (const auto character = character_property_master::GetData(characterId))
        Load(int(AssetTags::Card), characterId,
             SourceOf<DetailedData>(DetailedData::NameOf(character->character_asset_name)), std::move(onFinish),
             false); // whoever waits for it has a sign of his own
    else
        onFinish();
}

void CharacterDetailedHolder::AddModelAsset(std::int32_t characterId, Callback onFinish) {
    if (const auto character = character_property_master::GetData(characterId))
        Load(int(AssetTags::Model), characterId,
             SourceOf<ModelOrderData>("character/data/modelorder/" + character->character_asset_name),
             std::move(onFinish));
    else
        onFinish();
}

std::shared_ptr<const DetailedData> CharacterDetailedHolder::GetCardAsset(std::int32_t characterId) const {
    return Get<DetailedData>(int(AssetTags::Card), characterId).Get();
}

std::shared_ptr<const ModelOrderData> CharacterDetailedHolder::GetModelAsset(std::int32_t characterId) const {
    return Get<ModelOrderData>(int(AssetTags::Model), characterId).Get();
}
