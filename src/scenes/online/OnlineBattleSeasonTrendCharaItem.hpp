#pragma once

#include "scenes/characters/NvCharacterIcon.hpp"

/// A character who is worth more in the season of rated battles.
class OnlineBattleSeasonTrendCharaItem : public Component {
public:
    enum class BonusType { RatingPoint, Reward };
    struct Data {
        std::int32_t characterId = 0;
        BonusType trendBonusType = BonusType::RatingPoint;
        std::int32_t trendBonusValue = 0; // of rating points in ten thousandths
    };

    Ref<NvCharacterIcon> characterIcon;
    Ref<TextExpansion> statusNameText, characterNameText, flavorText;
    FIELDS(characterIcon, statusNameText, characterNameText, flavorText)

    void Setting(const Data& data);
};
