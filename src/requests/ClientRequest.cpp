#include "requests/ClientRequest.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/Claim.hpp"
#include "protocol/api/API.hpp"
#include "requests/FriendInvitations.hpp"
#include "requests/LoginRoad.hpp"
#include "requests/RequestError.hpp"
#include "requests/RequestRun.hpp"

#include <algorithm>

using namespace Zephyk::Api;

ICommand StartRequest(RequestPlan plan) {
    return ClientRequest::Instance()->Request(std::move(plan));
}

void StartWithRequests(Routine routine) {
    ClientRequest::Instance()->StartCoroutine(std::move(routine));
}

ClientRequest::ConnectionStatus ClientRequest::ServerConnection() const {
    if (connects > 0)
        return ConnectionStatus::Connecting;
    if (!isLoggedIn || API::State() != API::SocketState::Connected)
        return ConnectionStatus::Disconnected;
    return requests > 0 ? ConnectionStatus::Requesting : ConnectionStatus::Connected;
}

void ClientRequest::Disconnect() {
    API::Disconnect();
}

ICommand ClientRequest::Request(RequestPlan plan) {
    const auto run = std::make_shared<RequestRun>(*this, std::move(plan));
    queue.push_back({run, nullptr});
    UpdateView();
    const RoutineHandle routine = StartCoroutine(run->RequestApi()); // may already be its end
    const auto entry = std::ranges::find(queue, run, &Entry::run);
    if (entry != queue.end())
        entry->routine = routine;
    return run->GetCommand();
}

void ClientRequest::Leave(const RequestRun& run) {
    std::erase_if(queue, [&run](const Entry& entry) { return entry.run.get() == &run; });
    UpdateView();
}

/// It must not cover the question that the first request has for the player, although others wait behind it.
void ClientRequest::UpdateView() {
    const auto isShown = [](const Entry& entry) { return entry.run->IsShown(); };
    if (std::ranges::any_of(queue, isShown) && !queue.front().run->IsAsking())
        view.Show();
    else
        view.Hide();
}

bool ClientRequest::AbortRequest(std::type_index key) {
    const auto entry = std::ranges::find(queue, key, [](const Entry& one) { return one.run->Key(); });
    if (entry == queue.end())
        return false;
    const RoutineHandle routine = entry->routine; // its end takes it off the queue
    StopCoroutine(routine);
    return true;
}

void ClientRequest::GiveUpAll() {
    for (const Entry& entry : queue)
        entry.run->GetCommand()->Abort();
    StopAllCoroutines();
    queue.clear(); // one may have asked for this itself, and ends with its step
    UpdateView();
}

Routine ClientRequest::Connect(std::shared_ptr<LoginRoad> road) {
    const Claim connecting(connects);
    isLoggedIn = false;
    co_yield road->Walk();
    isLoggedIn = road->Error() == 0;
    if (!isLoggedIn)
        co_return;
    if (userId != road->Uid() && FriendInvitations::IsExist())
        FriendInvitations::Instance()->Clear(); // they were for another player
    userId = road->Uid();
}

/// What follows a reply waits until that one has been taken: only then somebody listens to it.
void ClientRequest::LateUpdate() {
    if (requests == 0)
        pushes.Deliver();
}

ICommand ClientRequest::Hello(OnSucceeded<HelloResponse> onSucceeded, RequestFlags flags) {
    return Request({.request = {},
                    .key = typeid(HelloResponse),
                    .flags = flags,
                    .onSucceeded = [=](const auto& reply) { onSucceeded(*reply.template As<HelloResponse>()); },
                    .onFailure = {},
                    .serverTime = [](const auto&) -> std::int64_t { return 0; }});
}

void ClientRequest::StartCheckVersion() {
    StartCoroutine(CheckVersion());
}

/// Whatever the reply's status, it tells the versions.
Routine ClientRequest::CheckVersion() {
    const Claim checking(versionChecks);
    for (bool isRetry = true; isRetry;) {
        AnswerOf<GetVersionResponse> versions;
        const CallbackOf<const GetVersionResponse&> take = versions.Hand();
        co_yield GetVersion(take, Free([take](const GetVersionResponse& refusal) {
                                take(refusal);
                                return AfterRefusal::GoOn;
                            }));
        if (versions) {
            Player().version.Update(*versions);
            co_return;
        }
        Answer again;
        co_yield ShowDefaultErrorDialog(RequestError::NoReply(GetVersionRequest::CmdId), true, again.Hand());
        isRetry = again.HasCome();
    }
}
