#include "scenes/gacha/GachaTopInfoItem.hpp"

#include "data/ItemParameter.hpp"
#include "data/texts/Inks.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/gacha/GashaFunction.hpp"
#include "shell/util/Utility.hpp"

namespace {

constexpr std::int32_t LEAST_STEPS = 3; // two are a first draw at a special price

std::int64_t Owned(const gasha_pack& pack) {
    return ItemParameter::GetItemNum(pack.consume_item_type, pack.consume_item_id);
}

/// The step, and how many draws are left.
std::string LimitText(const Zephyk::Api::GashaInfo& info) {
    std::string text;
    if (info.maxStep >= LEAST_STEPS)
        text = Localized("GSH_0007", {info.stepNumber, info.maxStep});
    if (info.limitDrawCount < 1)
        return text;
    const std::int32_t left = std::max(info.limitDrawCount - info.currentDrawCount, 0);
    return text + (text.empty() ? "" : "\u3000") +
           Localized("GSH_0004", {left > 0 ? std::to_string(left) : InColor(WordInks::MISSING, "0")});
}

}

void GachaTopInfoItem::Setup(const gasha_series& series, const gasha_pack& pack, const Zephyk::Api::GashaInfo& info) {
    const bool isStep = info.maxStep >= LEAST_STEPS;
    const std::int32_t draws = GashaFunction::GetLotteryNum(pack);
    gashaText->SetText(Localized(isStep ? "CMN_0118" : pack.gasha_pack_type == 0 ? "CMN_0116" : "CMN_0117"));
    drawsText->SetText(draws == 1 ? Localized("CMN_0116") : Localized("GSH_0511", {draws}));
    drawsText->GetGameObject().SetActive(isStep);
    omakeButton->GetGameObject().SetActive(pack.reward_pack_id >= 0);
    saleObject->SetActive(Sale(pack.sale_type) != Sale::None);
    saleText->SetText(Localized(Sale(pack.sale_type) == Sale::Free ? "GSH_0015" : "GSH_0005"));
    const std::string limit = LimitText(info);
    limitText->SetText(limit);
    limitText->GetGameObject().SetActive(!limit.empty());
    ShowPrice(pack);
    ShowBadge(series, pack, info);
}

/// Of tickets it also tells how many there are: no counter of the screen does.
void GachaTopInfoItem::ShowPrice(const gasha_pack& pack) {
    const bool isFree = pack.consume_item_num == 0, isStones = pack.consume_item_type == master::ItemCategory::STONE;
    const std::string price = Utility::NumberText(pack.consume_item_num);
    itemImage->sprite = ItemParameter::GetItemSprite(pack.consume_item_type, pack.consume_item_id, false);
    itemNumText->SetText(isFree     ? Localized("GSH_0016")
                         : isStones ? price
                                    : Utility::NumberText(Owned(pack)) + "/" + price);
    itemNumText->color = !isFree && isStones && Owned(pack) < pack.consume_item_num ? Inks::RED : Inks::INK;
}

/// How often the player can draw now. A series of steps changes its price with each.
void GachaTopInfoItem::ShowBadge(const gasha_series& series, const gasha_pack& pack,
                                 const Zephyk::Api::GashaInfo& info) {
    constexpr std::int64_t MOST = 99;
    const std::int64_t times = info.limitDrawCount >= 1     ? info.limitDrawCount - info.currentDrawCount
                               : pack.consume_item_num == 0 ? MOST + 1
                                                            : Owned(pack) / pack.consume_item_num;
    badgeObject->SetActive(times >= 1 && !series.IsStepupGasha());
    badgeText->SetText(Sale(pack.sale_type) != Sale::None ? "1"
                       : times > MOST                     ? std::to_string(MOST) + "+"
                                                          : std::to_string(times));
}
