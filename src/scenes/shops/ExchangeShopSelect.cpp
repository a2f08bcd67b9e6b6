#include "scenes/shops/ExchangeShopSelect.hpp"

#include "data/ItemParameter.hpp"
#include "data/LatestAttentionVersion.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/shops/ExchangeShopListAll.hpp"
#include "scenes/shops/Shop.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

void ExchangeShopSelectListItem::Setup(const ExchangeShopFunction::Group& group, Callback open) {
    const std::int32_t currency = ExchangeShopFunction::CurrencyOf(group);
    banner_image->sprite = ExchangeShopFunction::GetSprite(group.tradingGroupId);
    limit_text->SetText(ExchangeShopFunction::LimitText(group));
    costIcon_image->sprite = currency < 0 ? "" : ItemParameter::GetItemSprite(group.requisiteItemType, currency, true);
    cost_text->SetText(
        Utility::NumberText(OnlineFunction::GetTradeItemNum(group.tradingGroupId, group.requisiteItemType)));
    button->AddOnClickEvent(std::move(open));
}

Routine ExchangeShopSelect::Load() {
    AnswerOf<Zephyk::Api::GetTradingGroupListResponse> reply;
    co_yield ClientRequest::GetTradingGroupList(reply.Hand());
    tradingGroups = reply ? ExchangeShopFunction::Known(reply->tradingGroups) : ExchangeShopFunction::Groups();
    ExchangeShopFunction::TradingGroupSort(tradingGroups);
    co_yield ExchangeShopFunction::AssetLoad(tradingGroups);
    int index = 0;
    rows.Show(base_item, tradingGroups,
              [&](ExchangeShopSelectListItem& item, const ExchangeShopFunction::Group& group) {
                  item.Setup(group, Bound(this, [this, index] {
                                 TapTo<ExchangeShopListAll>([groups = tradingGroups, index](ExchangeShopListAll& shop) {
                                     shop.Setup(groups, index);
                                 });
                             }));
                  index++;
              });
    if (TutorialFunction::GetState() == TutorialFunction::State::FinishedAll)
        LatestAttentionVersion::ReflectTrading();
}

/// The shop comes before it, also for a player who goes there from here.
Callback ExchangeShopSelect::Again() const {
    return SceneRoot::Instance()->NextSceneTag() == Shop::TAG ? Callback() : Free([] {});
}

void ExchangeShopSelect::DoneStart() {
    SceneBase::DoneStart();
    SetBack(Free(&WayBack::GoBack));
}
