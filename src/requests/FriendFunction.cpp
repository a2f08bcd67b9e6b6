#include "requests/FriendFunction.hpp"

#include "data/MasterDataManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/StatusCode.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/FriendInvitations.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

/// A refusal that the player can understand. All others are errors.
struct Refusal {
    std::int16_t status = 0;
    const char* textId = "";
    bool isDone = false; // it is settled already, perhaps by this very request, whose first reply was lost
};

struct Step {
    const char* questionId = "";
    bool isGrave = false;
    bool takesPlace = false;      // among the player's friends
    const char* doneId = nullptr; // told after success
    std::vector<Refusal> refusals;
};

Question Ask(const Step& step, const std::string& name) {
    return Question::In([text = Localized(step.questionId, {name}), isGrave = step.isGrave](CommonDialog& dialog) {
        if (isGrave)
            dialog.SetWarining();
        dialog.SetPlainText();
        dialog.SetupYesNo(text);
    });
}

bool IsFull() {
    const std::size_t friends = Player().friends.GetFriendList().size();
    return std::int32_t(friends) >= FriendFunction::GetFriendMax();
}

template <class Request, class Reply, RequestFlags FLAGS>
Routine Take(Step step, ApiCall<Request, Reply, FLAGS> send, FriendFunction::Person person, CallbackOf<bool> tell) {
    const Question sure = Ask(step, person.name);
    co_yield sure;
    const bool isRefusedHere = sure.IsYes() && step.takesPlace && IsFull();
    if (isRefusedHere)
        co_yield Question::Warning(Localized("FRI_0304"));
    if (isRefusedHere || !sure.IsYes()) {
        tell(false);
        co_return;
    }

    AnswerOf<Reply> reply;
    AnswerOf<Refusal> refusal;
    const CallbackOf<const Refusal&> explain = refusal.Hand();
    const auto refuse = [refusals = step.refusals, explain](const Reply& refused) {
        const auto known = std::ranges::find(refusals, refused.resultStatus, &Refusal::status);
        if (known != refusals.end())
            explain(*known);
        return TellPlayerIf(known == refusals.end());
    };
    {
        const InputHold hold;
        co_yield send({.otherUserId = person.userId}, reply.Hand(), Free(refuse));
    }
    if (refusal)
        co_yield Question::Warning(Localized(refusal->textId));
    else if (reply && step.doneId)
        co_yield Question::Notice(Localized(step.doneId));
    tell(reply || (refusal && refusal->isDone));
}

}

std::int32_t FriendFunction::GetFriendMax() {
    return MasterDataManager::SettingNumber("max_friend_and_recv_num");
}

std::string FriendFunction::GetName(std::int64_t userId) {
    const auto& friends = Player().friends.GetFriendList();
    const auto found = std::ranges::find(friends, userId, &UserFriendInfo::userId);
    return found == friends.end() ? "" : found->playerName.Text();
}

Routine FriendFunction::RequestFriend(Person person, CallbackOf<bool> goNextCallback) {
    return Take({.questionId = "FRI_0307",
                 .takesPlace = true,
                 .refusals = {{StatusCode::ERROR_FRIEND_AND_RECV_MAX_OTHER, "FRI_0303"},
                              {StatusCode::ERROR_FRIEND_AND_RECV_MAX_OWN, "FRI_0304"},
                              {StatusCode::ERROR_FRIEND_AND_RECV_OVER_OWN, "FRI_0304"},
                              {StatusCode::ERROR_FRIEND_REQUEST_ALREADY_FRIEND, "FRI_0313"}}},
                ClientRequest::SendFriendRequest, std::move(person), std::move(goNextCallback));
}

Routine FriendFunction::DissolveFriend(Person person, CallbackOf<bool> goNextCallback) {
    const auto forget = [userId = person.userId, goNextCallback](bool isDone) {
        if (isDone) { // a refusal, too, says that he is no friend
            Player().friends.RemoveFriend(userId);
            FriendInvitations::Instance()->Remove(userId);
        }
        goNextCallback(isDone);
    };
    return Take({.questionId = "FRI_0300",
                 .isGrave = true,
                 .doneId = "FRI_0309",
                 .refusals = {{StatusCode::ERROR_FRIEND_DISSOLVE_NOT_FRIEND_OTHER, "FRI_0312", true},
                              {StatusCode::ERROR_FRIEND_DISSOLVE_NOT_FRIEND_OWN, "FRI_0312", true}}},
                ClientRequest::DissolveFriend, std::move(person), Free(forget));
}

Routine FriendFunction::ApproveFriend(Person person, CallbackOf<bool> goNextCallback) {
    return Take({.questionId = "FRI_0302",
                 .doneId = "FRI_0311",
                 .refusals = {{StatusCode::ERROR_FRIEND_AND_RECV_MAX_OTHER, "FRI_0303"},
                              {StatusCode::ERROR_FRIEND_AND_RECV_MAX_OWN, "FRI_0304"},
                              {StatusCode::ERROR_FRIEND_APPROVE_ALREADY_FRIEND, "FRI_0313", true},
                              {StatusCode::ERROR_FRIEND_NOT_EXIST_REQUEST, "FRI_0314", true}}},
                ClientRequest::ApproveFriendRequest, std::move(person), std::move(goNextCallback));
}

Routine FriendFunction::RejectFriend(Person person, CallbackOf<bool> goNextCallback) {
    return Take({.questionId = "FRI_0301",
                 .isGrave = true,
                 .doneId = "FRI_0310",
                 .refusals = {{StatusCode::ERROR_FRIEND_REJECT_ALREADY_FRIEND, "FRI_0313", true},
                              {StatusCode::ERROR_FRIEND_NOT_EXIST_REQUEST, "FRI_0314", true}}},
                ClientRequest::RejectFriendRequest, std::move(person), std::move(goNextCallback));
}
