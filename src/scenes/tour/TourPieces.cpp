#include "scenes/tour/TourPieces.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"

using master::ItemCategory;

void TourPieces::SetUpScene() {
    TourPage::SetUpScene();
    players.at(0)->Setup("Zephyr", 4, 1'250);
    players.at(1)->Setup("Nadia", 12, 38'400);
    OnMatching();

    const std::vector<ItemParamData> things{{ItemCategory::STONE, 0, 5},
                                            {ItemCategory::GENERIC_MATERIAL, 1, 30},
                                            {ItemCategory::EQUIPMENT, 1, -1},
                                            {ItemCategory::STAMINA_RECOVER, 1, 2},
                                            {ItemCategory::EXP, 1, 8}};
    for (std::size_t i = 0; i < days.size(); i++) // had, missed, and still to come
        days[i]->Setup(things.at(i % 2), i == 0, i < 2);
    for (std::size_t i = 0; i < presents.size(); i++)
        presents[i]->Setting({.bonusType = std::int16_t(i),
                              .categoryId = std::int16_t(things.at(i).itemType),
                              .itemId = things.at(i).itemId,
                              .itemCount = 1'000 * int(i + 1)});
    for (std::size_t i = 0; i < items.size(); i++) {
        items[i]->Setting(things);
        items[i]->UpdateItem(int(i));
    }
    info->Setup(things.back());

    prices.at(0)->Setup(ItemCategory::STONE, 0, 0, 5);
    prices.at(1)->Setup(ItemCategory::STONE, 0, 30, 5);
    prices.at(2)->Setup(ItemCategory::GASHA_TICKET, 1, 1, 12);
    balloon->SetText(Localized("TOU_0111"));
    balloon->Disable();
}

void TourPieces::OnMatching() {
    switch (steps++ % 3) {
    case 0:
        return matching->SetupPlayerPreparetion();
    case 1:
        return matching->SetupEnemyPreparetion();
    default:
        return matching->SetupReady();
    }
}

void TourPieces::OnPresent(int index) {
    days.at(std::size_t(index))->PlayGetMarkIn();
}
