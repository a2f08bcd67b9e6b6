#include "scenes/shops/TradingGoods.hpp"

#include "data/ItemParameter.hpp"
#include "data/LatestAttentionVersion.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/Restart.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/equipment/EquipFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/shops/ShopItemNode.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/AskToSpend.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

using master::ItemCategory;
using namespace Zephyk::Api;

Routine TradingGoods::Load() {
    co_yield EquipFunction::CheckEquipNewItem();
    if (groups.empty()) {
        AnswerOf<GetTradingGroupListResponse> reply;
        co_yield ClientRequest::GetTradingGroupList(reply.Hand());
        groups = reply ? ExchangeShopFunction::Known(reply->tradingGroups) : ExchangeShopFunction::Groups();
    }
    co_yield ExchangeShopFunction::AssetLoad(groups);
    shelf->SetActive(!groups.empty());
    NonItemLabel->SetActive(groups.empty());
    if (groups.empty()) { // the last one may have closed a moment ago
        StopCoroutine(loading);
        items.clear();
        iconScrollList->Show<ShopItemNode>(items, [](ShopItemNode&, const TradingItemSummary&) {});
    }
    ShowGroups();
    if (TutorialFunction::GetState() == TutorialFunction::State::FinishedAll)
        LatestAttentionVersion::ReflectTrading();
}

void TradingGoods::ShowGroup(std::size_t index) {
    shown = groups.at(index);
    limitText->SetText(ExchangeShopFunction::LimitText(shown));
    shuffleButton->GetGameObject().SetActive(ExchangeShopFunction::IsDaily(shown));
    LoadGoods();
}

/// The last ones stay in sight until these have come.
void TradingGoods::LoadGoods() {
    items.clear();
    Restart(*this, loading, GoodsProc(shown));
}

/// Page after page, each when the player nears the end of the last one. Whoever looks at another exchange meanwhile
/// gets that one's goods.
Routine TradingGoods::GoodsProc(Group group) {
    constexpr std::int32_t MOST_PAGES = 100; // whatever the server says
    Answer refusal, gone;
    const auto onRefused = Free([end = refusal.Hand(), tell = gone.Hand()](const GetTradingItemListResponse& reply) {
        end();
        const bool isGone = reply.resultStatus == StatusCode::ERROR_ALREADY_CLOSED_TRADING_GROUP;
        if (isGone)
            tell();
        return TellPlayerIf(!isGone);
    });
    std::int32_t page = 1, last = 1;
    while (page <= std::min(last, MOST_PAGES)) {
        while (page > 1 && iconScrollList->LastItemNo() < int(items.size()) - 1)
            co_yield NextFrame;
        AnswerOf<GetTradingItemListResponse> reply;
        const GetTradingItemListRequest request{.page = page, .tradingGroupId = group.tradingGroupId};
        co_yield page == 1 ? ClientRequest::GetTradingItemList(request, reply.Hand(), onRefused)
                           : ClientRequest::GetMoreTradingItems(request, reply.Hand(), onRefused);
        if (gone.HasCome()) {
            items.clear();
            ShowGoods(true);
            co_yield Question::Notice(Localized("GSH_0003"));
            StartCoroutine(ReloadProc());
        }
        if (!reply && page > 1 && !refusal.HasCome()) { // he looks at the first ones meanwhile
            co_yield Seconds{5};
            continue;
        }
        if (!reply)
            co_return;
        last = reply->totalPage;
        reshuffleDailyCount = reply->reshuffleDailyCount;
        if (ExchangeShopFunction::IsDaily(group))
            Player().latestAttentionVersion.isTradingUnreshuffled = false; // he has seen today's
        std::ranges::copy(reply->tradingItems, std::back_inserter(items));
        ShowGoods(page == 1);
        page++;
    }
}

void TradingGoods::ShowGoods(bool isPositionReset) {
    const std::int32_t currency = ExchangeShopFunction::CurrencyOf(shown);
    itemImage->sprite = currency < 0 ? "" : ItemParameter::GetItemSprite(shown.requisiteItemType, currency, true);
    haveNumText->SetText(
        Utility::NumberText(OnlineFunction::GetTradeItemNum(shown.tradingGroupId, shown.requisiteItemType)));
    iconScrollList->Show<ShopItemNode>(
        items,
        [this, group = shown](ShopItemNode& node, const TradingItemSummary& item) {
            const Ware ware = Ware::Of(group, item);
            node.Setting(
                ware, Bound(this, [this, ware] {
                    Act(Purchase::Proc(ware, Bound(this, [this, id = ware.id](Purchase::End end, std::int32_t count) {
                                           OnTraded(id, end, count);
                                       })));
                }));
        },
        isPositionReset);
}

void TradingGoods::OnTraded(std::int32_t id, Purchase::End end, std::int32_t count) {
    const auto item = std::ranges::find(items, id, &TradingItemSummary::tradingItemId);
    if (end == Purchase::End::Gone || item == items.end()) {
        StartCoroutine(ReloadProc());
        return;
    }
    item->remainingCount -= item->remainingCount < 0 ? 0 : count;
    ShowGoods(false);
}

/// What is offered has changed meanwhile.
Routine TradingGoods::ReloadProc() {
    const InputHold hold;
    groups.clear();
    co_yield Load();
    co_yield CommonLoadProc();
}

void TradingGoods::OnClickShuffle() {
    Act(ReshuffleProc(shown));
}

Routine TradingGoods::ReshuffleProc(Group group) {
    constexpr std::int32_t RESHUFFLE_MAX = 1;
    const std::int32_t price = reshuffleDailyCount < RESHUFFLE_MAX ? group.reshufflePrice : group.reshufflePrice2;
    const std::string name = OnlineFunction::GetTradeItemName(group.tradingGroupId, group.requisiteItemType);
    if (reshuffleDailyCount == RESHUFFLE_MAX) { // a server that sells more counts on from there
        co_yield Question::Notice(Localized("CLH_0601", {name}));
        co_return;
    }
    const std::int64_t left = std::max(RESHUFFLE_MAX - reshuffleDailyCount, 1);
    const Question sure = AskToSpend({.itemType = ItemCategory::STONE,
                                      .cost = price,
                                      .title = Localized("CMN_0150"),
                                      .message = Localized("CLH_0600", {name, left, Utility::NumberText(price)}),
                                      .yes = "CMN_0150",
                                      .no = "CMN_0100"});
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    if (Player().item.Stones() < price) {
        StoryFunction::GoShopDialog({});
        co_return;
    }
    const InputHold hold;
    AnswerOf<bool> done;
    const CallbackOf<bool> answer = done.Hand();
    co_yield ClientRequest::ReshuffleTradingItemList(
        {.tradingGroupId = group.tradingGroupId, .nonce = NewNonce()},
        Free([answer](const ReshuffleTradingItemListResponse&) { answer(true); }),
        Free([answer](const ReshuffleTradingItemListResponse& refusal) {
            const bool isDone = refusal.resultStatus == StatusCode::ERROR_CANNOT_RESHUFFLE_TRADING_GROUP;
            if (isDone)
                answer(false); // on another device
            return TellPlayerIf(!isDone);
        }));
    if (!done)
        co_return;
    if (!*done)
        co_yield Question::Notice(Localized("CLH_0601", {name}));
    Player().latestAttentionVersion.isTradingUnreshuffled = false;
    LoadGoods();
}
