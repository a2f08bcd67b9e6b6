#include "scenes/home/LoginBonusCells.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "shell/util/Utility.hpp"

void LoginBonusSpItem::Setup(const ItemParamData& item, bool isAcquisition, bool isDayOver) const {
    constexpr Color GREY{0.5f, 0.5f, 0.5f}, WHITE{1, 1, 1};
    itemIcon->Setup(item.itemType, item.itemId, item.count, false, true);
    itemIcon->iconImage->SetColor(isDayOver && !isAcquisition ? GREY : WHITE);
    getMark->GetGameObject().SetActive(isAcquisition);
}

void LoginBonusSpItem::PlayGetMarkIn() const {
    getMark->GetGameObject().SetActive(true);
    getMark->Play("in", true);
}

void DailyLoginBonusItem::Setting(const Zephyk::Api::LoginBonusItem& item) {
    const auto type = static_cast<Type>(item.bonusType);
    panelImage->sprite = panelSprites.at(static_cast<std::size_t>(type));
    itemIcon->Setup(item.categoryId, item.itemId, false, false);
    itemIcon->SetOnClickEvent(Bound(this, [this] { onRewardButtonPressEvent(rewardIndex); }));
    numText->SetText(Utility::NumberText(item.itemCount));
    tagText->GetGameObject().SetActive(type != Type::Normal);
    tagText->SetText(Localized(type == Type::Event ? "COM_5232" : "COM_5208"));
}
