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
        if (error)
            co_yield AskPlayer(!error->status && retries < kRetryLimit);
        if (isLoginLost && plan.onReconnect)
            retries = plan.onReconnect();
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
    isLoginLost = false;
    if (!client.IsServerConnected()) {
        const auto road = std::make_shared<LoginRoad>();
        co_yield client.Connect(road);
        if (road->Error() != 0) {
            error = RequestError::NoLogin(road->Error());
            isLoginLost = true;
            co_return;
        }
    }
    if (!plan.request) {
        HelloResponse greeting;
        greeting.uid = client.UserId();
        Take(greeting);
        co_return;
    }
    Claim requesting(client.requests);
    const AnyMessage request = plan.renew ? plan.renew() : *plan.request;
    const double begin = client.Clock().UnscaledTime();
    const auto exchange = std::make_shared<Exchange>(API::Connection(), request, plan.replyId);
    co_yield exchange;
    requesting.Drop();
    client.onExchanged(request.CmdId(), client.Clock().UnscaledTime() - begin);
    if (const std::optional<AnyMessage> reply = exchange->Reply()) {
        Take(*reply);
        co_return;
    }
    API::Disconnect(); // a connection that owes a reply is of no more use
    error = RequestError::NoReply(plan.request->CmdId());
}

void RequestRun::Take(const AnyMessage& reply) {
    if (reply.ResultStatus() != 0 && reply.ResultStatus() != plan.flags.successStatus)
        return Refuse(reply);
    UserData& player = *UserDataRoot::Instance()->userData;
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
    if (mayDecide && !plan.onFailure(refusal))
        return;
    if (isClosed)
        SceneRoot::Instance()->OpenSceneMaintenanceError(refusal.ResultStatus());
    else
        error = RequestError::Refused(refusal);
}
