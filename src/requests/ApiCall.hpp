#pragma once

#include "engine/core/Callback.hpp"
#include "protocol/runtime/AnyMessage.hpp"
#include "requests/Closable.hpp"
#include "requests/Command.hpp"

#include <optional>
#include <typeindex>

template <class Reply>
using OnSucceeded = CallbackOf<const Reply&>;

/// Hears of a refusal first: `Bound(this, [this](const SellEquipmentResponse& reply) { return false; })`. False says
/// that the caller has dealt with it; else the player is told, and goes back to the title.
template <class Reply>
class OnFailure {
public:
    OnFailure() = default;
    template <class Run>
        requires std::is_invocable_r_v<bool, Run&, const Reply&>
    OnFailure(CallbackMaker<Run> maker) : owner(std::move(maker.owner)), run(std::move(maker.run)) {}

    bool operator()(const Reply& reply) const {
        const bool isSilent = owner && owner->isOver;
        bool mustTell = true;
        if (run && !isSilent)
            Guard("failure callback", [&] { mustTell = run(reply); });
        return mustTell;
    }

private:
    std::shared_ptr<const Object::Life> owner;
    std::function<bool(const Reply&)> run;
};

struct RequestFlags {
    bool DisplayLoadingIcon = true;    // from the call to the end, but for error dialogs
    bool RescanVersion = false;        // afterwards
    Closable part = Closable::Nothing; // whose maintenance a refusal may tell of
    std::int16_t successStatus = 0;    // also tells of success
};

/// A request and what its reply leads to, whatever the command.
struct RequestPlan {
    using AnyMessage = Quillet::Runtime::AnyMessage;

    std::optional<AnyMessage> request; // none: all that is wanted is a connection
    std::type_index key;               // the class of the reply, by which the request can be aborted
    std::uint16_t replyId = 0;         // the command that the reply comes as
    RequestFlags flags;
    std::function<void(const AnyMessage& reply)> onSucceeded;
    std::function<bool(const AnyMessage& reply)> onFailure;
    std::int64_t (*serverTime)(const AnyMessage& reply); // 0 when the reply doesn't tell
    std::function<AnyMessage()> renew{};                 // makes the request anew each time it is sent
    std::function<int()> onReconnect{};                  // after a failed login: how many attempts count as made
};

/// Puts the request into the queue of the game's ClientRequest.
ICommand StartRequest(RequestPlan plan);

template <class Request>
concept WithoutFields = sizeof(Request) == sizeof(Quillet::Runtime::Request<Request::CmdId>);

/// A command of the agent server that is called like a function. A request that is sent again is the same to the last
/// byte, its nonce included, so that the server doesn't carry it out twice.
template <class Request, class Reply, RequestFlags FLAGS = RequestFlags{}>
struct ApiCall {
    ICommand operator()(Request request, OnSucceeded<Reply> onSucceeded = {}, OnFailure<Reply> onFailure = {}) const
        requires(!WithoutFields<Request>)
    {
        return StartRequest(Plan(std::move(request), std::move(onSucceeded), std::move(onFailure)));
    }
    ICommand operator()(OnSucceeded<Reply> onSucceeded = {}, OnFailure<Reply> onFailure = {}) const
        requires WithoutFields<Request>
    {
        return StartRequest(Plan({}, std::move(onSucceeded), std::move(onFailure)));
    }

    static RequestPlan Plan(Request request, OnSucceeded<Reply> onSucceeded, OnFailure<Reply> onFailure) {
        return {.request = std::move(request),
                .key = typeid(Reply),
                .replyId = Reply::CmdId,
                .flags = FLAGS,
                .onSucceeded = [=](const AnyMessage& reply) { onSucceeded(Read(reply)); },
                .onFailure = [=](const AnyMessage& reply) { return onFailure(Read(reply)); },
                .serverTime = ServerTime};
    }

private:
    using AnyMessage = Quillet::Runtime::AnyMessage;

    /// A refusal may come in a class of its own, which holds no more than its status.
    static Reply Read(const AnyMessage& reply) {
        if (const Reply* const message = reply.As<Reply>())
            return *message;
        Reply refusal;
        refusal.resultStatus = reply.ResultStatus();
        return refusal;
    }

    static std::int64_t ServerTime(const AnyMessage& reply) {
        if constexpr (requires(Reply message) { message.common.serverTime; })
            if (const Reply* const message = reply.As<Reply>())
                return message->common.serverTime;
        return 0;
    }
};

/// For save steps that must know more than the request and its reply.
template <class Reply, class Step>
OnSucceeded<Reply> SaveFirst(Step step, OnSucceeded<Reply> onSucceeded) {
    return Free([step = std::move(step), onSucceeded = std::move(onSucceeded)](const Reply& reply) {
        Guard("save step", [&] { step(reply); });
        onSucceeded(reply);
    });
}
