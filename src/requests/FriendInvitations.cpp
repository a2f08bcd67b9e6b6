#include "requests/FriendInvitations.hpp"

#include "protocol/messages/online/MatchMessages.hpp"
#include "requests/ClientRequest.hpp"

void FriendInvitations::Start() {
    using Push = Zephyk::Api::FriendMatchTokenReceivedResponse;
    ClientRequest::Instance()->GetPushes().Listen<Push>(
        Bound(this, [this](const Push& push) { Receive({push.from, push.token.value.Text()}); }));
}

void FriendInvitations::Receive(Invitation invitation) {
    std::erase_if(invitations, [&](const Invitation& old) { return old.uid == invitation.uid; });
    invitations.push_back(std::move(invitation));
    changed();
}

void FriendInvitations::Remove(std::int64_t uid) {
    std::erase_if(invitations, [uid](const Invitation& one) { return one.uid == uid; });
    changed();
}

void FriendInvitations::Clear() {
    invitations.clear();
    changed();
}
