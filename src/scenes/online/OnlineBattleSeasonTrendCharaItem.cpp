#include "scenes/online/OnlineBattleSeasonTrendCharaItem.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/texts/NumberedText.hpp"

void OnlineBattleSeasonTrendCharaItem::Setting(const Data& data) {
    constexpr float WHOLE = 10'000;
    characterIcon->Setting(data.characterId, true);
    statusNameText->SetText(CharacterParameterGenerator::Property(data.characterId)->character_card_number);
    characterNameText->SetText(NumberedText("CHARACTER_NAME_{0:D4}", data.characterId));
    const auto value = static_cast<float>(data.trendBonusValue);
    flavorText->SetText(data.trendBonusType == BonusType::RatingPoint ? Localized("ONL_2205", {value / WHOLE})
                                                                      : Localized("ONL_2206", {value}));
}
