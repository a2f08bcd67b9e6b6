#include "scenes/presents/PresentBoxHistoryDialog.hpp"

#include "data/TimeFunction.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/ClientRequest.hpp"

using Zephyk::Api::GetPresentBoxHistoryResponse;

Routine PresentBoxHistoryDialog::Load() {
    presents.Clear();
    co_yield FetchProc();
    notExistObject->SetActive(Presents().empty());
    iconScrollList->ItemSetup(true);
}

void PresentBoxHistoryDialog::SceneUpdate() {
    const int shownTo = iconScrollList->CurrentItemNo() + int(iconScrollList->IconBaseList().size());
    if (presents.HasNext() && !(fetching && fetching->KeepWaiting()) && shownTo >= int(Presents().size()))
        fetching = StartCoroutine(FetchProc());
}

Routine PresentBoxHistoryDialog::FetchProc() {
    AnswerOf<GetPresentBoxHistoryResponse> reply;
    co_yield ClientRequest::GetPresentBoxHistory({.page = presents.NextPage()}, reply.Hand());
    if (!reply)
        co_return;
    presents.Add(*reply);
    co_yield presents.LoadMessages();
    iconScrollList->IconSetting(int(Presents().size()));
    iconScrollList->ItemSetup(false);
}

void PresentHistoryItem::UpdateItem(int index) {
    const PresentList::PresentBox& present =
        GetGameObject().GetInParent<PresentBoxHistoryDialog>()->Presents().at(std::size_t(index));
    itemIcon->Setup(present.itemType, present.itemId, present.itemNum, false, false);
    titleText->SetText(PresentList::TitleOf(present));
    messageText->SetText(PresentList::DescriptionOf(present));
    limitText->SetText(Localized("PRE_0101", {TimeFunction::GetString(present.limitDate)}));
}
