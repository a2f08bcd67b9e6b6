#include "scenes/presents/PresentBoxScene.hpp"

#include "data/MasterDataManager.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "data/texts/PeriodText.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/presents/PresentBoxHistoryDialog.hpp"
#include "scenes/rewards/ItemGetFlow.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

using namespace Zephyk::Api;

namespace {

std::size_t ReceiveLimit() {
    return std::size_t(MasterDataManager::SettingNumber("prb_receive_limit"));
}

/// By the largest unit, minutes rounded up. Empty when it is over.
std::string TimeLeft(std::int64_t limitDate) {
    const TimeSpan span = TimeFunction::FromUnixTime(limitDate) - TimeFunction::NowDateTime();
    if (span.ticks >= TimeSpan::HOUR)
        return SpanText(span, {"PRE_0005", "PRE_0009", "PRE_0010"});
    return span.ticks >= TimeSpan::SECOND ? Localized("PRE_0010", {span.Minutes() + 1}) : "";
}

}

Routine PresentBoxScene::Load() {
    co_yield ClientRequest::GetNotificationStatus(); // of the other tab the player sees only the number
    isLimited = Player().notification.LimitedPresentBadge() > 0 || Player().notification.PresentBadge() == 0;
    tabGroup->Setup(isLimited ? 0 : 1);
    presents.Clear();
    co_yield FetchProc();
}

std::int32_t PresentBoxScene::PresentBadge() const {
    return isLimited ? Player().notification.LimitedPresentBadge() : Player().notification.PresentBadge();
}

void PresentBoxScene::ShowPresents(bool isPositionReset) {
    limitedTabBadge->SetNumber(Player().notification.LimitedPresentBadge());
    noLimitedTabBadge->SetNumber(Player().notification.PresentBadge());
    limitedHint->SetActive(isLimited);
    notExistObject->SetActive(Presents().empty() && !presents.HasNext());
    notReceiveItemText->SetText(Localized("PRE_0409", {Utility::NumberText(PresentBadge())}));
    Presents().empty() ? receiveAllButton->Disable(true) : receiveAllButton->Active();
    const auto show = [this](PresentBoxItem& row, const PresentBox& present) {
        row.Show(present, Bound(this, [this, id = present.presentBoxId] { OnReceiveButtonPressed(id); }));
    };
    iconScrollList->Show<PresentBoxItem>(Presents(), show, isPositionReset);
}

/// The last tab's presents stay in sight until others have come, but nobody can collect them any more.
void PresentBoxScene::OnTabChangeEvent(int index) {
    isLimited = index == 0;
    if (PresentBadge() > 0)
        notExistObject->SetActive(false); // the last tab may have had none
    presents.Clear();
    StopCoroutine(fetching);
}

/// The next page comes before the player has seen the last present.
void PresentBoxScene::SceneUpdate() {
    const int shownTo = iconScrollList->CurrentItemNo() + int(iconScrollList->IconBaseList().size());
    if (IsSceneEnable() && presents.HasNext() && !(fetching && fetching->KeepWaiting()) && !isReceiving &&
        shownTo >= int(Presents().size()))
        fetching = StartCoroutine(FetchProc());
}

/// What comes for a tab that was left meanwhile is forgotten with the routine.
Routine PresentBoxScene::FetchProc() {
    const bool isFirstPage = Presents().empty();
    AnswerOf<GetPresentBoxResponse> reply;
    co_yield ClientRequest::GetPresentBox({.page = presents.NextPage(), .limitedItem = isLimited}, reply.Hand());
    if (!reply)
        co_return;
    presents.Add(*reply);
    co_yield presents.LoadMessages();
    ShowPresents(isFirstPage);
}

void PresentBoxScene::OnReceiveButtonPressed(std::int64_t presentBoxId) {
    const auto present = std::ranges::find(Presents(), presentBoxId, &PresentBox::presentBoxId);
    if (present != Presents().end())
        Receive(ItemParameter::GetreceiveGroupIds({*present}, 1), false);
}

void PresentBoxScene::OnReceiveAllButtonPressed() {
    Receive(ItemParameter::GetreceiveGroupIds(Presents(), ReceiveLimit()), true);
}

void PresentBoxScene::Receive(std::vector<std::int64_t> ids, bool isAll) {
    if (!isReceiving && IsSceneEnable() && !Presents().empty())
        StartCoroutine(ReceiveProc(std::move(ids), isAll));
}

Routine PresentBoxScene::ReceiveProc(std::vector<std::int64_t> ids, bool isAll) {
    const InputHold hold;
    isReceiving = true;
    const Finally ended([this] { isReceiving = false; });
    StopCoroutine(fetching); // its page would come without what is received now
    while (isAll && ids.size() < ReceiveLimit() && presents.HasNext()) { // all, not only those on the screen
        co_yield FetchProc();
        ids = ItemParameter::GetreceiveGroupIds(Presents(), ReceiveLimit());
    }
    if (ids.empty()) {
        co_yield Question::Error(Localized("PRE_0300"));
        co_return;
    }
    const bool isSomeLeftOut = isAll && ids.size() < std::min(Presents().size(), ReceiveLimit());

    AnswerOf<ReceivePresentBoxResponse> reply;
    co_yield ClientRequest::ReceivePresentBox({.presentBoxIds = ids}, reply.Hand());
    if (!reply)
        co_return;
    ItemParameter& gains = *UserDataRoot::Instance()->itemParameter;
    gains.ResetItemInsList(ItemParameter::TAG_PRESENT);
    for (const PbRewardResult& given : reply->givenItemList)
        gains.UpdateItemInsList(ItemParameter::TAG_PRESENT, given);
    Player().item.UpdateZeny(reply->zeny);
    gains.message = WordsOf(*reply);
    // Something stayed in the box, or came into it
    const bool isStale = !std::ranges::all_of(reply->givenItemList, [](const PbRewardResult& given) {
        return given.resultCode == 0 || given.resultCode == ItemInsAdd::ReplaceItem;
    });
    for (const std::int64_t id : ids)
        presents.Remove(id);
    co_yield SceneRoot::Instance()->CompleteMiissionCheckProc(false);
    co_yield UpdateBadges(std::int32_t(ids.size()), isStale);
    co_yield ItemGetFlow::Show({.itemResultTag = ItemParameter::TAG_PRESENT, .isCheckReturnTitle = false});
    co_yield CommonLoadProc();
    if (Presents().empty() && PresentBadge() > 0)
        presents.Clear(); // others come at once: the box isn't empty
    ShowPresents(false);
    if (isStale)
        presents.Clear(); // and comes again
    if (isSomeLeftOut)
        co_yield Question::Error(Localized("PRE_0301"));
}

/// Of the first present that came as it is, and not in another form. They are shown when no other did.
ItemParameter::Message PresentBoxScene::WordsOf(const ReceivePresentBoxResponse& reply) const {
    const auto given = std::ranges::find_if(reply.givenItemList, [](const PbRewardResult& one) {
        return std::ranges::count(one.itemInsList, one.item.categoryId, &ItemIns::itemType) > 0;
    });
    if (given == reply.givenItemList.end())
        return {};
    const auto present = std::ranges::find(Presents(), given->presentBoxId, &PresentBox::presentBoxId);
    if (present == Presents().end())
        return {};
    return {PresentList::TitleOf(*present), PresentList::DescriptionOf(*present)};
}

/// The server is only asked when the client can't know.
Routine PresentBoxScene::UpdateBadges(std::int32_t received, bool isStale) {
    if (isStale || PresentBadge() <= received)
        co_yield ClientRequest::GetNotificationStatus();
    else if (isLimited)
        Player().notification.AddLimitedPresentReceiveCount(received);
    else
        Player().notification.AddPresentReceivedCount(received);
}

void PresentBoxScene::OnPresentHistoryButtonPressed() {
    OpenDialog(PresentBoxHistoryDialog::TAG);
}

void PresentBoxItem::Show(const PresentList::PresentBox& present, Callback receive) {
    ReceiveButton->AddOnClickEvent(std::move(receive));
    titleText->SetText(PresentList::TitleOf(present));
    messageText->SetText(PresentList::DescriptionOf(present));
    limitText->SetText(TimeLeft(present.limitDate));
    itemIcon->Setup(present.itemType, present.itemId, present.itemNum, false, false);
}
