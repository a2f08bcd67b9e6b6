#include "scenes/events/RankEventBoostCharacterList.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "scenes/characters/CharacterDetailed.hpp"

#include <algorithm>
#include <ranges>

void RankEventBoostCharaItem::Setup(const event_special_character& row, Callback onClickAction) {
    const auto bonusText = [](const char* textId, std::int32_t percent) {
        return percent > 0 ? Localized(textId, {percent}) : Localized("PRM_1000");
    };
    unitIcon->Setting(row.special_character_id, false);
    nameText->SetText(CharacterFunction::GetCardName(row.special_character_id));
    battleBoostText->SetText(bonusText("RKE_0600", row.battle_bonus_value));
    scoreBoostText->SetText(bonusText("RKE_0601", row.score_bonus_value));
    itemButton->AddOnClickEvent(std::move(onClickAction));
}

Routine RankEventBoostCharacterList::Load() {
    characters = event_special_character::GetEventSpecialCharacterDataList(Player().rankEventData.groupId, 0);
    std::ranges::sort(characters, {}, [](const auto& row) { return row->id; });
    rows.Show(characterItem, std::views::iota(std::size_t(0), characters.size()),
              [this](RankEventBoostCharaItem& row, std::size_t i) {
                  row.Setup(*characters[i], Bound(this, [this, i] { OpenCharacterPickUpData(i); }));
              });
    co_return;
}

void RankEventBoostCharacterList::OpenCharacterPickUpData(std::size_t index) {
    std::vector<CharacterDetailed::Featured> all;
    for (const auto& row : characters)
        all.push_back({.id = row->special_character_id});
    CharacterDetailed::OpenPickup(std::move(all), index);
}
