#include "scenes/online/RankingScene.hpp"

#include "rules/equipment/BoostFunction.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

void PlayerCard::Show(const std::string& name, std::int32_t level, std::int32_t characterId,
                      std::int32_t characterLevel, std::int32_t characterRank) {
    unitIcon->Setting(characterId, characterRank, BoostFunction::GetBoostRank(characterId, characterLevel), false,
                      false);
    unitIcon->ViewLevel(characterLevel, false);
    nameText->SetText(name);
    levelText->SetText(std::to_string(level));
}

void RankingScene::ShowRanking(bool isPositionReset) {
    noneText->GetGameObject().SetActive(PlaceCount() == 0);
    List().IconSetting(int(PlaceCount()) + (HasNextPage() ? 1 : 0));
    List().ItemSetup(isPositionReset);
}

void RankingScene::OnNextPage() {
    Act(NextPageProc());
}

Routine RankingScene::NextPageProc() {
    const InputHold hold;
    co_yield FetchPage();
    ShowRanking(false);
}

void RankingRow::UpdateItem(int newIndex) {
    index = newIndex;
    const Ref<RankingScene> screen = GetGameObject().GetInParent<RankingScene>();
    const bool isPlace = std::size_t(index) < screen->PlaceCount();
    button->GetGameObject().SetActive(isPlace);
    nextButton->GetGameObject().SetActive(!isPlace);
    if (isPlace)
        screen->ShowPlace(*this, std::size_t(index));
}

void RankingRow::ShowPlace(std::int32_t place) {
    rankingImage->GetGameObject().SetActive(place > 0);
    rankingText->SetText(place > 0 ? Utility::NumberText(place) : "");
    if (place > 0)
        rankingImage->sprite = placeSprites.at(std::min(std::size_t(place), placeSprites.size()) - 1);
}

void RankingRow::OnButton() {
    GetGameObject().GetInParent<RankingScene>()->OnPlace(std::size_t(index));
}

void RankingRow::OnNextButton() {
    GetGameObject().GetInParent<RankingScene>()->OnNextPage();
}
