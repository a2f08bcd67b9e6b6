#pragma once

#include "engine/core/Callback.hpp"
#include "protocol/runtime/AnyMessage.hpp"
#include "requests/Closable.hpp"
#include "requests/Command.hpp"

#include <optional>
#include <typeindex>
#include <vector>

template <class Reply>
using OnSucceeded = CallbackOf<const Reply&>;

/// Either the caller has dealt with it, or the player is told, and goes back to the title.
enum class AfterRefusal { GoOn, TellPlayer };

constexpr AfterRefusal TellPlayerIf(bool isError) {
    return isError ? AfterRefusal::TellPlayer : AfterRefusal::GoOn;
}

/// Hears of a refusal first, and says what follows:
///
///     Free([](const SellEquipmentResponse& refusal) { return TellPlayerIf(refusal.resultStatus != ALREADY_SOLD); })
template <class Reply>
class OnFailure {
public:
    OnFailure() = default;
    template <class Run>
        requires std::is_invocable_r_v<AfterRefusal, Run&, const Reply&>
    OnFailure(CallbackMaker<Run> maker) : owner(std::move(maker.owner)), run(std::move(maker.run)) {}

    AfterRefusal operator()(const Reply& reply) const {
        const bool isSilent = owner && owner->isOver;
        AfterRefusal next = AfterRefusal::TellPlayer;
        if (run && !isSilent)
            Guard("failure callback", [&] { next = run(reply); });
        return next;
    }

private:
    std::shared_ptr<const Object::Life> owner;
    std::function<AfterRefusal(const Reply&)> run;
};

struct RequestFlags {
    bool DisplayLoadingIcon = true;    // from the call to the end, but for error dialogs
    bool RescanVersion = false;        // afterwards
    Closable part = Closable::Nothing; // whose maintenance a refusal may tell of
    std::int16_t successStatus = 0;    // also tells of success
    bool IsSilent = false;             // the player isn't told when it fails
};

/// A request and what its reply leads to, whatever the command.
struct RequestPlan {
    using AnyMessage = Quillet::Runtime::AnyMessage;

    std::optional<AnyMessage> request; // none: all that is wanted is a connection
    std::type_index key;               // the class of the reply, by which the request can be aborted
    std::uint16_t replyId = 0;         // the command that the reply comes as
    RequestFlags flags;
    std::function<void(const AnyMessage& reply)> onSucceeded;
    std::function<AfterRefusal(const AnyMessage& reply)> onFailure;
    std::int64_t (*serverTime)(const AnyMessage& reply); // 0 when the reply doesn't tell
    std::vector<AnyMessage> ahead{};                     // what the server must hear before, in the same login
    std::optional<AnyMessage> alone{};                   // in the request's place when the server refused one of those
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
