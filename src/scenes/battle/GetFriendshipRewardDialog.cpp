#include "scenes/battle/GetFriendshipRewardDialog.hpp"

#include "assets/ScreenHolders.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/texts/LanguageMasterData.hpp"

void GetFriendshipRewardDialog::Setup(std::int32_t newCharacterId, const Zephyk::Api::Item& item, std::int32_t lap,
                                      std::int32_t beforePoint, std::int32_t afterPoint) {
    characterId = newCharacterId;
    const auto levelAt = [=, this](std::int32_t point) {
        const auto row = CharacterParameterGenerator::GetFriendshipPointData(characterId, lap, point, false);
        return row ? std::int32_t(row->friendship_level) : 0;
    };
    constexpr std::int32_t MOST = 10;
    const std::int32_t after = levelAt(afterPoint);
    const bool hasNewLap = after == 0; // the points began anew
    rankUpText->SetText(Localized("STR_0615", {hasNewLap ? MOST - 1 : levelAt(beforePoint), hasNewLap ? MOST : after}));
    descriptionText->SetText(Localized("STR_0616", {hasNewLap ? MOST : after}));
    itemIcon->Setup(item.categoryId, item.itemId, item.itemCount, false, false);
}

Routine GetFriendshipRewardDialog::Load() {
    const Ref<CharacterOnePicHolder> pictures = ScreenHolders::Instance()->onePicHolder;
    Answer held;
    pictures->AddAsset(characterId, held.Hand());
    co_yield held;
    pictures->InstantiatePrefab(*onePic, characterId);
}

void GetFriendshipRewardDialog::Dispose() {
    ScreenHolders::Instance()->onePicHolder->DisposeAll(true);
    DialogBase::Dispose();
}
