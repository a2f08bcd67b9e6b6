#include "scenes/friends/FriendBattleInvitation.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/friends/FriendBattleLobby.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

using namespace Zephyk::Api;

void FriendInviteListItem::SetSelected(bool isSelected) {
    GetGameObject().Get<Image>()->sprite = isSelected ? "card-chosen" : "card";
    selectedMark->SetActive(isSelected);
    ShowButtons(false, isSelected ? "CMN_0107" : "CMN_0143");
}

void FriendBattleInvitation::Setup(Invite newInvite) {
    mode = Mode::Invite;
    invite = std::move(newInvite);
}

Routine FriendBattleInvitation::Load() {
    AnswerOf<GetFriendListResponse> reply;
    co_yield ClientRequest::GetFriendList(reply.Hand());
    isListNew = bool(reply);
    friends = reply ? reply->friendList : Player().friends.GetFriendList();
    const bool isInvite = mode == Mode::Invite;
    dialogTitle->UpdateLocalize(isInvite ? "FRB_0015" : "FRB_0025");
    descriptionText->UpdateLocalize(isInvite ? "FRB_0016" : "FRB_0021");
    noneText->UpdateLocalize(isInvite ? "FRB_0027" : "FRB_0026");
    for (const Ref<ButtonExpansion>& button : {noButton, yesButton})
        button->GetGameObject().SetActive(isInvite);
    centerButton->GetGameObject().SetActive(!isInvite);
    isInvite ? ShowFriends() : ShowInvitations();
}

void FriendBattleInvitation::ShowWhetherEmpty(bool isEmpty) {
    noneText->GetGameObject().SetActive(isEmpty);
    descriptionText->GetGameObject().SetActive(!isEmpty);
}

void FriendBattleInvitation::ShowFriends() {
    ShowWhetherEmpty(friends.empty());
    selected.empty() ? yesButton->Disable(true) : yesButton->Active();
    list->Show<FriendInviteListItem>(
        friends,
        [this](FriendInviteListItem& row, const Person& person) {
            row.Show(person);
            row.SetSelected(selected.contains(person.userId));
            row.friendButton->AddOnClickEvent(Bound(this, [this, uid = person.userId] { Select(uid); }));
        },
        false);
}

void FriendBattleInvitation::Select(std::int64_t uid) {
    if (selected.erase(uid) == 0 && selected.size() < INVITE_MAX)
        selected.insert(uid);
    ShowFriends();
}

void FriendBattleInvitation::OnClickYes() {
    invite({selected.begin(), selected.end()});
}

/// Whoever is no friend any more isn't listed. When there surely is nobody else, his invitation is forgotten.
void FriendBattleInvitation::ShowInvitations() {
    const Ref<FriendInvitations> received = FriendInvitations::Instance();
    std::vector<FriendInvitations::Invitation> shown = received->List();
    const auto find = [this](std::int64_t uid) { return std::ranges::find(friends, uid, &Person::userId); };
    std::erase_if(shown, [&](const auto& one) { return find(one.uid) == friends.end(); });
    if (isListNew && shown.empty() && !received->List().empty())
        received->Clear();
    ShowWhetherEmpty(shown.empty());
    list->Show<FriendInviteListItem>(
        shown, [this](FriendInviteListItem& row, const FriendInvitations::Invitation& invitation) {
            row.Show(*std::ranges::find(friends, invitation.uid, &Person::userId));
            row.SetSelected(false);
            row.ShowButtons(true, "");
            row.yesButton->AddOnClickEvent(Bound(this, [this, uid = invitation.uid] { Accept(uid); }));
            row.noButton->AddOnClickEvent(Bound(this, [this, uid = invitation.uid] {
                FriendInvitations::Instance()->Remove(uid);
                ShowInvitations();
            }));
        });
}

/// He may have opened another room since he was listed.
void FriendBattleInvitation::Accept(std::int64_t uid) {
    const auto& received = FriendInvitations::Instance()->List();
    const auto newest = std::ranges::find(received, uid, &FriendInvitations::Invitation::uid);
    if (!MayBeClosed() || newest == received.end())
        return;
    onButtonFinish = Free([uid, token = newest->token] {
        SceneRoot::Instance()->StartCoroutine(GoTo<FriendBattleLobby>([uid, token](FriendBattleLobby& lobby) {
            FriendInvitations::Instance()->Remove(uid); // only now: a host may have stayed in his own room
            lobby.Setup(FriendBattleLobby::From::Default, FriendBattleLobby::Mode::Default,
                        BattleSetting::FriendBattleType::Client, token);
        }));
    });
    CloseScene(this);
}
