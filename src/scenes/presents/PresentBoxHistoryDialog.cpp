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
}

void PresentBoxHistoryDialog::SceneUpdate() {
    const int shownTo = iconScrollList->CurrentItemNo() + int(iconScrollList->IconBaseList().size());
    if (IsSceneEnable() && presents.HasNext() && !(fetching && fetching->KeepWaiting()) &&
        shownTo >= int(Presents().size()))
        fetching = StartCoroutine(FetchProc());
}

Routine PresentBoxHistoryDialog::FetchProc() {
    AnswerOf<GetPresentBoxHistoryResponse> reply;
    co_yield ClientRequest::GetPresentBoxHistory({.page = presents.NextPage()}, reply.Hand());
    if (!reply)
        co_return;
    const bool isFirst = Presents().empty();
    presents.Add(*reply);
    co_yield presents.LoadMessages();
    const auto show = [](PresentHistoryItem& row, const PresentList::PresentBox& present) { row.Show(present); };
    iconScrollList->Show<PresentHistoryItem>(Presents(), show, isFirst);
}

void PresentHistoryItem::Show(const PresentList::PresentBox& present) {
    titleText->SetText(PresentList::TitleOf(present));
    messageText->SetText(PresentList::DescriptionOf(present));
    const bool isPast =
        present.limitDate > 0 && TimeFunction::FromUnixTime(present.limitDate) <= TimeFunction::NowDateTime();
    limitText->SetText(isPast ? Localized("PRE_0101", {TimeFunction::GetString(present.limitDate)}) : "");
    itemIcon->Setup(present.itemType, present.itemId, present.itemNum, false, false);
}
