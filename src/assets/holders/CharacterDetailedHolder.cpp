#include "assets/holders/CharacterDetailedHolder.hpp"

#include "data/master/CharacterGroup.hpp"
#include "graphics/character/ModelOrderData.hpp"

void CharacterDetailedHolder::AddModelAsset(std::int32_t characterId, Callback onFinish) {
    if (const auto character = character_property_master::GetData(characterId))
        Load(0, characterId, SourceOf<ModelOrderData>("character/data/modelorder/" + character->character_asset_name),
             std::move(onFinish));
    else
        onFinish();
}

std::shared_ptr<const ModelOrderData> CharacterDetailedHolder::GetModelAsset(std::int32_t characterId) const {
    return Get<ModelOrderData>(0, characterId).Get();
}
