#include "scenes/characters/CharacterBonusDialog.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/characters/CharacterFunction.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

namespace {

using BonusData = Mirror::CharacterBonusData::Data;

}

void CharacterBonusBodyNode::Setting(const BonusData& bonus) {
    Detail->SetText(
        Localized("WRL_0002", {CharacterFunction::GetCharacterGroupName(bonus.group), Utility::NumberText(bonus.max)}));
    Parameter->SetText(CharacterFunction::GetBonusStatusName(bonus.status, bonus.statusValue));
    Now->SetText(Utility::NumberText(bonus.now) + "/" + Utility::NumberText(bonus.max));
    Gage->SetGageValue(bonus.isClear ? 1 : float(bonus.now) / float(bonus.max));
    Now->GetGameObject().SetActive(!bonus.isClear);
    ClearEffect->SetActive(bonus.isClear);
    NewFlg->SetActive(bonus.isNew);
}

Routine CharacterBonusDialog::Load() {
    for (const auto& [category, bonuses] : Player().characterBonus.BonusMap())
        categories.push_back(category);
    LabelDotPagenation->Setup(0, int(categories.size()));
    LableIconScroll->PageSetting(0, false);
    LableIconScroll->Show<CharacterBonusLabelNode>(
        categories, [](CharacterBonusLabelNode& node, std::int32_t category) {
            node.Label->SetText(CharacterFunction::GetCharacterGroupName(category));
        });
    LableIconScroll->SetPageChangeEvent(Bound(this, [this] { UpdateNode(); }));
    TabButton->Setup(0);
    UpdateNode();
    co_return;
}

void CharacterBonusDialog::OnTabChange(int tab) {
    isClearTab = tab == 1;
    UpdateNode();
}

/// Bonuses that are new stay marked for as long as they are seen.
void CharacterBonusDialog::UpdateNode() {
    if (seenCategory >= 0)
        Player().characterBonus.RemoveNewFlg(seenCategory);
    const int page = LableIconScroll->Page();
    LabelDotPagenation->SetPageNumber(page);
    std::vector<BonusData> bonuses;
    if (!categories.empty()) { // a game may have none
        const std::int32_t category = categories.at(std::size_t(page));
        seenCategory = isClearTab ? category : -1;
        bonuses = Player().characterBonus.BonusMap().at(category);
    }
    TabNewIcon->SetActive(std::ranges::any_of(bonuses, &BonusData::isNew));
    std::erase_if(bonuses, [this](const BonusData& bonus) { return bonus.isClear != isClearTab; });
    nodes.Show(Bonus, bonuses, [](CharacterBonusBodyNode& node, const BonusData& bonus) { node.Setting(bonus); });
    NoneLabel->SetActive(bonuses.empty());
    scroll->SetNormalizedPosition(Axis::Vertical, 1);
    std::vector<std::int32_t> ids;
    std::ranges::transform(bonuses, std::back_inserter(ids), &BonusData::id);
    Saves().character.RemoveBonusNewFlg(ids);
}
