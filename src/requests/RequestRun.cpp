#include "requests/RequestRun.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/core/Claim.hpp"
#include "engine/core/FrameClock.hpp"
#include "protocol/api/API.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/Exchange.hpp"
#include "requests/LoginRoad.hpp"
#include "requests/SaveSteps.hpp"
#include "shell/framework/SceneRoot.hpp"

using namespace Zephyk::Api;

RequestRun::RequestRun(ClientRequest& client, RequestPlan plan) : client(client), plan(std::move(plan)) {}

Routine RequestRun::RequestApi() {
    const Finally ended([this] {
        command->End();
        client.Leave(*this);
    });
    while (!client.IsTurnOf(*this))
        co_yield NextFrame;
    int retries = 0;
    do {
        const bool isOk = co_yield Attempt();
        if (!isOk)
            error = RequestError::Unknown();
        isRetry = false;
        if (error && !plan.flags.IsSilent)
            co_yield AskPlayer(error->IsUpdateRequired() || (!error->status && retries < kRetryLimit));
        retries++;
    } while (isRetry);
    if (plan.flags.RescanVersion && !client.IsCheckingVersion())
        client.StartCheckVersion();
}

Routine RequestRun::AskPlayer(bool isRetryable) {
    Answer again;
    isAsking = true;
    client.UpdateView();
    co_yield ShowDefaultErrorDialog(*error, isRetryable, again.Hand());
    isAsking = false;
    client.UpdateView();
    isRetry = again.HasCome();
}

Routine RequestRun::Attempt() {
    error.reset();
    if (!client.IsServerConnected()) {
        const auto road = std::make_shared<LoginRoad>();
        co_yield client.Connect(road);
        if (road->Error() != 0) {
            error = RequestError::NoLogin(road->Error());
            co_return;
        }
    }
    if (!plan.request) {
        HelloResponse greeting;
        greeting.uid = client.UserId();
        Take(greeting);
        co_return;
    }
    std::vector<AnyMessage> messages = plan.ahead;
    messages.push_back(*plan.request);
    for (const AnyMessage& message : messages) {
        const bool isRequest = &message == &messages.back();
        Claim requesting(client.requests);
        const double begin = client.Clock().UnscaledTime();
        const auto exchange =
            std::make_shared<Exchange>(API::Connection(), message, isRequest ? plan.replyId : message.CmdId());
        co_yield exchange;
        requesting.Drop();
        client.onExchanged(message.CmdId(), client.Clock().UnscaledTime() - begin);
        const std::optional<AnyMessage> reply = exchange->Reply();
        if (!reply) {
            API::Disconnect(); // a connection that owes a reply is of no more use
            error = RequestError::NoReply(message.CmdId());
            co_return;
        }
        if (isRequest) {
            Take(*reply);
        } else if (reply->ResultStatus() != 0) { // the request counts without it
            Log("requests", "refused ahead of one: " + RequestError::Refused(*reply).code);
            messages.back() = plan.alone.value_or(messages.back());
        }
    }
}

void RequestRun::Take(const AnyMessage& reply) {
    if (reply.ResultStatus() != 0 && reply.ResultStatus() != plan.flags.successStatus)
        return Refuse(reply);
    UserData& player = Player();
    if (const std::int64_t serverTime = plan.serverTime(reply); serverTime > 0) {
        player.login.UpdateLastResponseReceiveTime(serverTime);
        player.UpdateApiRequest(reply.CmdId(), serverTime);
    }
    if (plan.request)
        Guard("save step", [&] { SaveSteps::All().Run(player, *plan.request, reply); });
    plan.onSucceeded(reply);
}

/// The caller may know what to do. Where a part of the game is closed, only the shops ask him before they tell so.
void RequestRun::Refuse(const AnyMessage& refusal) {
    const Closable part = plan.flags.part;
    const bool isClosed = IsClosed(part, refusal.ResultStatus());
    const bool mayDecide = !isClosed || part == Closable::Shop || part == Closable::Trading;
    if (mayDecide && plan.onFailure(refusal) == AfterRefusal::GoOn)
        return;
    if (isClosed)
        SceneRoot::Instance()->OpenSceneMaintenanceError(refusal.ResultStatus());
    else
        error = RequestError::Refused(refusal);
}
