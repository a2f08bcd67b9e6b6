#include "scenes/presents/PresentBoxHistoryDialog.hpp"

#include "data/TimeFunction.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/ClientRequest.hpp"

using Zephyk::Api::GetPresentBoxHistoryResponse;

void PresentBoxHistoryDialog::BeforeLoad(Callback loadEvent) {
    presents.Clear();
    StartCoroutine(LoadingProc(std::move(loadEvent)));
}

Routine PresentBoxHistoryDialog::LoadingProc(Callback loadEvent) {
    co_yield FetchProc();
    notExistObject->SetActive(Presents().empty());
    iconScrollList->ItemSetup(true);
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void PresentBoxHistoryDialog::SceneUpdate() {
    const int shownTo = iconScrollList->CurrentItemNo() + int(iconScrollList->IconBaseList().size());
    if (presents.HasNext() && !(fetching && fetching->KeepWaiting()) && shownTo >= int(Presents().size()))
        fetching = StartCoroutine(FetchProc());
}

Routine PresentBoxHistoryDialog::FetchProc() {
    const auto reply = std::make_shared<std::optional<GetPresentBoxHistoryResponse>>();
    co_yield ClientRequest::GetPresentBoxHistory(
        {.page = presents.NextPage()}, Free([reply](const GetPresentBoxHistoryResponse& page) { *reply = page; }));
    if (!*reply)
        co_return;
    presents.Add(**reply);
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
    limitText->SetText(LanguageMasterData::GetLocalizeText("PRE_0101", {TimeFunction::GetString(present.limitDate)}));
}
