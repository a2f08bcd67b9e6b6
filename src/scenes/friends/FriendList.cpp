#include "scenes/friends/FriendList.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/FriendFunction.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/util/Utility.hpp"

using namespace Zephyk::Api;

namespace {

std::vector<std::int64_t> NewOnes(const FriendList::People& people) {
    std::vector<std::int64_t> ids;
    for (const UserFriendInfo& person : people)
        if (person.friendNewBadge != 0)
            ids.push_back(person.userId);
    return ids;
}

const std::string& OwnCode() {
    return Saves().userData.FriendCode();
}

}

Routine FriendList::Load() {
    selectTab = Tab::Friend;
    tabButton->Setup(0);
    userIdText->SetText(OwnCode());
    searchInputField->SetText("");
    OnInput();
    searchExplainText->GetGameObject().SetActive(true);
    resultPlace->SetActive(false);
    co_yield Fetch(Tab::Friend);
    co_yield Fetch(Tab::Waiting);
    ShowPeople(true);
}

/// Those on the screen aren't new any more, but keep their marks until the player looks elsewhere.
Routine FriendList::Fetch(Tab tab) {
    People& fetched = people.at(std::size_t(tab));
    if (tab == Tab::Friend)
        co_yield ClientRequest::GetFriendList(
            Bound(this, [&fetched](const GetFriendListResponse& reply) { fetched = reply.friendList; }));
    else
        co_yield ClientRequest::GetRequestList(
            Bound(this, [&fetched](const GetRequestListResponse& reply) { fetched = reply.requestList; }));
    const std::vector<std::int64_t> seen = NewOnes(fetched);
    if (tab == selectTab && !seen.empty())
        co_yield ClientRequest::OffFriendNewBadge({.offFriendNewBadgeList = seen});
}

void FriendList::OnTabButtonPressed(int index) {
    if (selectTab != Tab::Search)
        for (UserFriendInfo& seen : people.at(std::size_t(selectTab)))
            seen.friendNewBadge = 0;
    selectTab = Tab(index);
    ShowPeople(true);
    if (selectTab != Tab::Search)
        StartCoroutine(UpdateTabProc());
}

Routine FriendList::UpdateTabProc() {
    const InputHold hold;
    co_yield Fetch(selectTab);
    ShowPeople(false);
}

/// Both lists, for whoever leaves one may be on the other now, and what the menu says of them.
Routine FriendList::UpdateAllProc() {
    const InputHold hold;
    co_yield Fetch(Tab::Friend);
    co_yield Fetch(Tab::Waiting);
    co_yield ClientRequest::GetNotificationStatus();
    ShowPeople(false);
}

void FriendList::ShowPeople(bool isPositionReset) {
    const bool isSearch = selectTab == Tab::Search;
    listPanel->SetActive(!isSearch);
    searchPanel->SetActive(isSearch);
    for (std::size_t i = 0; i < people.size(); i++)
        newBadges[i]->SetNumber(int(NewOnes(people[i]).size()));
    const std::size_t places = people[0].size() + people[1].size();
    friendNumText->SetText(Localized("FRI_0004") + " " + std::to_string(places) + "/" +
                           std::to_string(FriendFunction::GetFriendMax()));
    if (isSearch)
        return;
    noneText->GetGameObject().SetActive(Listed(selectTab).empty());
    noneText->UpdateLocalize(selectTab == Tab::Friend ? "FRI_0003" : "FRI_0005");
    const auto show = [this](FriendListItem& row, const UserFriendInfo& person) { ShowPerson(row, person); };
    list->Show<FriendListItem>(Listed(selectTab), show, isPositionReset);
}

void FriendList::ShowPerson(FriendListItem& row, const UserFriendInfo& person) {
    row.Show(person);
    row.ShowButtons(selectTab == Tab::Waiting, "FRI_0009");
    const auto take = [this, other = FriendFunction::Person{person.userId, person.playerName.Text()}](Step step) {
        return Bound(this, [=, this] { Take(step, other); });
    };
    row.friendButton->AddOnClickEvent(take(&FriendFunction::DissolveFriend));
    row.noButton->AddOnClickEvent(take(&FriendFunction::RejectFriend));
    row.yesButton->AddOnClickEvent(take(&FriendFunction::ApproveFriend));
}

void FriendList::Take(Step step, FriendFunction::Person person) {
    Act(step(std::move(person), Bound(this, [this](bool isChanged) {
                 if (isChanged)
                     StartCoroutine(UpdateAllProc());
             })));
}

void FriendList::OnInput() {
    const bool isWhole = int(searchInputField->GetText().size()) == searchInputField->characterLimit;
    isWhole ? searchButton->Active() : searchButton->Disable(true);
}

Routine FriendList::SearchProc() {
    const std::string code = searchInputField->GetText();
    if (int(code.size()) != searchInputField->characterLimit)
        co_return;
    if (code == OwnCode()) {
        co_yield Question::Warning(Localized("FRI_0306"));
        co_return;
    }
    AnswerOf<SearchUserResponse> reply;
    Answer unknown;
    const auto refuse = [tell = unknown.Hand()](const SearchUserResponse& refusal) {
        const bool isUnknown = refusal.resultStatus == StatusCode::ERROR_FRIEND_SEARCH_NOT_FOUND ||
                               refusal.resultStatus == StatusCode::ERROR_FRIEND_SEARCH_NOT_FOUND_DATA;
        if (isUnknown)
            tell();
        return TellPlayerIf(!isUnknown);
    };
    {
        const InputHold hold;
        co_yield ClientRequest::SearchUser({.friendCode = code}, reply.Hand(), Free(refuse));
    }
    if (reply)
        ShowResult(reply->userInfo);
    else if (unknown.HasCome())
        co_yield Question::Warning(Localized("FRI_0305"));
}

void FriendList::ShowResult(const UserInfo& found) {
    searchExplainText->GetGameObject().SetActive(false);
    resultPlace->SetActive(true);
    if (!searchResult)
        searchResult = &Instantiate(Template<FriendListItem>{"FriendListItem"}, *resultPlace);
    searchResult->Show(found);
    searchResult->ShowButtons(false, "CMN_0131");
    const bool isFriend = Player().friends.IsFriend(found.userId);
    isFriend ? searchResult->friendButton->Disable(true) : searchResult->friendButton->Active();
    const auto showAsked = [this](bool isAsked) {
        if (!isAsked)
            return;
        searchResult->ShowButtons(false, "FRI_0008");
        searchResult->friendButton->Disable(true);
    };
    searchResult->friendButton->AddOnClickEvent(
        Bound(this, [=, this, other = FriendFunction::Person{found.userId, found.playerName.Text()}] {
            Act(FriendFunction::RequestFriend(other, Bound(this, showAsked)));
        }));
}

void FriendList::OnClickCopyId() {
    Utility::CopyBuffer(OwnCode());
}
