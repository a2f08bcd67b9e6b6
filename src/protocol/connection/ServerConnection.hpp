#pragma once

#include "protocol/actors/ActorSystem.hpp"
#include "protocol/net/Tcp.hpp"
#include "protocol/runtime/MessageTable.hpp"
#include "protocol/tls/CertificateValidator.hpp"

#include <functional>
#include <map>
#include <mutex>
#include <tuple>
#include <typeindex>

namespace Quillet::Runtime::ServerCommon {

enum class SocketState { Connecting, Connected, Disconnecting, Disconnected };

/// Called on the connection's own thread, so it only stores what it is given.
using Notice = std::function<void()>;
template <ResponseType Reply>
using ReplyCallback = std::function<void(const Reply&)>;

/// What a server can be asked, and the classes of its replies.
template <RequestType Request, ResponseType... Replies>
struct Command {
    /// The fields of the request, then a callback for each class of reply.
    static constexpr std::size_t FIELD_COUNT = [] {
        std::size_t count = 0;
        constexpr Unbuilt<Request> request;
        Request::VisitFields(request.value, [&count](const char*, const auto&) { count++; });
        return count;
    }();
};

/// A client's side of one server: its connection, which may come and go, and who waits for which reply.
///
/// Every connection that begins ends with its `onDisconnected`, a failed one too. A request that was sent on a
/// connection gets its reply before that, or none. Where no connection is, requests do nothing.
///
/// A `Pending` is out while a connection comes up or ends, and while a request waits for its reply; it comes back once
/// the callback has run.
class ServerConnection {
public:
    explicit ServerConnection(const MessageTable& messages);
    ServerConnection(const ServerConnection&) = delete;
    /// Ends the connection and waits for its threads. No callback begins after that: what it needs may be gone.
    ~ServerConnection();

    /// What the next connection is made with.
    struct Settings {
        bool UseSSL = false, UseV6 = false;
        /// What the server's certificate may be made out to, when that is not only the host that the client connects
        /// to.
        std::vector<std::string> ServerNames;
        /// In place of the usual one.
        std::shared_ptr<IO::CertificateValidator> Validator;
        /// Without a thread for the callbacks: they run inside `Polling`.
        bool UsePolling = false;
        std::chrono::milliseconds ConnectionTimeout{10000};
    };
    Settings GetSettings() const;
    void SetSettings(const Settings& newSettings);

    SocketState State() const;
    /// False when the device has lost the network that led to the server, though the connection may not know it yet.
    bool HasRoute() const;
    /// How often the server was heard: by a message, or because it has closed or refused a connection.
    int Signs() const;
    /// Whether it leads to an IPv6 address. With `UseV6` it may have found only an IPv4 one that answers.
    bool HasReachedV6() const;
    /// The number of the next request. They never start again.
    std::int64_t Timestamp();

    /// Does nothing unless disconnected.
    void Connect(const std::string& host, int port, Notice onConnected, Notice onDisconnected);
    /// Does nothing unless connected.
    void Disconnect();
    void Polling();

    /// Gets the reply to one request, of whatever class, and then goes; without a reply it goes with the connection.
    using ReplyHandler = std::function<void(const AnyMessage& reply)>;
    /// False when nothing was sent, since there is no connection. Commands without a reply take no handler.
    bool Send(const AnyMessage& request, ReplyHandler onReply = {}) {
        return Send(request, std::move(onReply), request.CmdId());
    }
    /// For a request whose reply comes as another command.
    bool Send(const AnyMessage& request, ReplyHandler onReply, std::uint16_t replyId);

    /// Takes the fields of the request in their order, then a callback for each class of reply.
    template <class Request, class... Replies, class... Arguments>
        requires(sizeof...(Arguments) == Command<Request, Replies...>::FIELD_COUNT + sizeof...(Replies))
    void Call(const Command<Request, Replies...>& command, Arguments&&... arguments) {
        Split(command, std::make_index_sequence<sizeof...(Arguments) - sizeof...(Replies)>(),
              std::index_sequence_for<Replies...>(), std::forward_as_tuple(std::forward<Arguments>(arguments)...));
    }

    /// For what the server sends unasked. Nothing ends it.
    template <ResponseType Push>
    void SetCallback(ReplyCallback<Push> callback) {
        ReplyHandler handler;
        if (callback)
            handler = [callback = std::move(callback)](const AnyMessage& push) { callback(*push.As<Push>()); };
        SetPushHandler(typeid(Push), std::move(handler));
    }

private:
    class PolledMessages;
    struct Line;

    template <class Request, class... Replies, std::size_t... FIELD, std::size_t... REPLY, class Arguments>
    void Split(const Command<Request, Replies...>&, std::index_sequence<FIELD...>, std::index_sequence<REPLY...>,
               Arguments arguments) {
        ReplyHandler onReply;
        if constexpr (sizeof...(Replies) > 0)
            onReply = [callbacks = std::tuple<ReplyCallback<Replies>...>(
                           std::get<sizeof...(FIELD) + REPLY>(std::move(arguments))...)](const AnyMessage& reply) {
                (Tell(std::get<REPLY>(callbacks), reply), ...);
            };
        using Header = Runtime::Request<Request::CmdId>;
        Send(Request(Header{}, std::get<FIELD>(std::move(arguments))...), std::move(onReply));
    }

    /// Nothing when the reply is of another class.
    template <class Reply>
    static void Tell(const ReplyCallback<Reply>& callback, const AnyMessage& reply) {
        if (const Reply* const message = callback ? reply.As<Reply>() : nullptr)
            callback(*message);
    }

    void SetPushHandler(std::type_index push, ReplyHandler handler);
    void Dispatch(const std::any& message);
    void Report(IO::SocketMessage report);
    void Answer(const AnyMessage& reply);

    const MessageTable& messages;
    mutable std::mutex mutex;
    Settings settings;
    SocketState state = SocketState::Disconnected;
    std::int64_t timestamp = 1;
    int signs = 0;
    std::map<std::type_index, ReplyHandler> pushHandlers;
    bool isClosing = false;
    std::shared_ptr<Line> line; // from Connect until its end is dispatched
    Actors::ThreadGroup threads;
};

}
