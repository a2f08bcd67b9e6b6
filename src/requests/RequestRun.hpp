#pragma once

#include "requests/ApiCall.hpp"
#include "requests/RequestError.hpp"

class ClientRequest;

/// One request from its call to its end: it waits for its turn, logs in where there is no connection, sends, stores
/// what the reply tells, and lets the player decide when nothing comes. Whoever stops the routine gives the request up.
class RequestRun : public std::enable_shared_from_this<RequestRun> {
public:
    RequestRun(ClientRequest& client, RequestPlan plan);

    Routine RequestApi();

    const std::shared_ptr<Command>& GetCommand() const { return command; }
    std::type_index Key() const { return plan.key; }
    /// The player sees that a server is being asked.
    bool IsShown() const { return plan.flags.DisplayLoadingIcon; }
    /// The player has to say how it goes on.
    bool IsAsking() const { return isAsking; }

private:
    using AnyMessage = Quillet::Runtime::AnyMessage;

    static constexpr int kRetryLimit = 5;

    Routine Attempt();
    Routine AskPlayer(bool isRetryable);
    void Take(const AnyMessage& reply);
    void Refuse(const AnyMessage& refusal);

    ClientRequest& client;
    const RequestPlan plan;
    const std::shared_ptr<Command> command = std::make_shared<Command>();
    std::optional<RequestError> error; // of the last attempt
    bool isAsking = false, isRetry = false;
};
