#include "protocol/connection/ServerConnection.hpp"

#include "engine/core/Log.hpp"
#include "engine/core/Pending.hpp"
#include "protocol/connection/MessageHandler.hpp"
#include "protocol/tls/TlsClientAdapter.hpp"

#include <utility>

namespace Quillet::Runtime::ServerCommon {

/// One connection, from socket to callbacks.
struct ServerConnection::Line {
    Actors::ActorPtr dispatcher, handler;
    std::shared_ptr<IO::Tcp> socket;
    Notice onConnected, onDisconnected;

    // What somebody waits for.
    std::optional<Pending> beginning{std::in_place}, reply, end;
    std::uint16_t awaited = 0; // the command of the reply
};

namespace {

/// Ends with the connection, whose last message this is.
class Dispatcher : public Actors::Actor {
public:
    explicit Dispatcher(std::function<Matcher(const std::any& message)> dispatch) : dispatch(std::move(dispatch)) {}

    Matcher Receive(const Actors::ActorPtr&, const std::any& message) override {
        const auto* const report = std::any_cast<IO::SocketMessage>(&message);
        if (report && *report == IO::SocketMessage::Disconnected)
            Stop();
        return dispatch(message);
    }

private:
    std::function<Matcher(const std::any& message)> dispatch;
};

}

ServerConnection::~ServerConnection() {
    std::shared_ptr<Line> last;
    {
        const std::lock_guard lock(mutex);
        isClosing = true;
        last = line;
    }
    if (last)
        last->socket->Stop();
}

ServerConnection::Settings ServerConnection::GetSettings() const {
    const std::lock_guard lock(mutex);
    return settings;
}

void ServerConnection::SetSettings(const Settings& newSettings) {
    const std::lock_guard lock(mutex);
    settings = newSettings;
}

SocketState ServerConnection::State() const {
    const std::lock_guard lock(mutex);
    return state;
}

std::int64_t ServerConnection::Timestamp() {
    const std::lock_guard lock(mutex);
    return timestamp++;
}

void ServerConnection::Connect(const std::string& host, int port, Notice onConnected, Notice onDisconnected) {
    const std::lock_guard lock(mutex);
    if (state != SocketState::Disconnected || isClosing)
        return;
    const auto next = std::make_shared<Line>();
    if (settings.UsePolling)
        next->dispatcher = std::make_shared<Actors::ContextActorRef>();
    else
        next->dispatcher = Actors::ActorSystem::ActorOf(
            threads, std::make_shared<Dispatcher>([this](const std::any& message) { return Dispatch(message); }));
    const auto handler = std::make_shared<MessageHandler>(messages, next->dispatcher);
    next->handler = Actors::ActorSystem::ActorOf(threads, handler);
    next->socket = std::make_shared<IO::Tcp>(threads, next->handler);
    next->socket->UseV6 = settings.UseV6;
    next->socket->ConnectionTimeout = settings.ConnectionTimeout;
    if (settings.UseSSL)
        next->socket->SetDelegate(std::make_shared<IO::TlsClientAdapter>(
            settings.Validator ? settings.Validator : std::make_shared<IO::BCCertificateValidator>(),
            settings.ServerName.empty() ? host : settings.ServerName));
    next->onConnected = std::move(onConnected);
    next->onDisconnected = std::move(onDisconnected);
    handler->SetSocket(next->socket);
    line = next;
    state = SocketState::Connecting;
    next->socket->Start(host, port);
}

void ServerConnection::Disconnect() {
    if (State() != SocketState::Connected)
        return;
    Polling();
    std::shared_ptr<Line> ending;
    {
        const std::lock_guard lock(mutex);
        if (state != SocketState::Connected)
            return; // it has just ended by itself
        state = SocketState::Disconnecting;
        line->end.emplace();
        ending = line;
    }
    ending->socket->Stop();
}

void ServerConnection::Polling() {
    std::shared_ptr<Line> polled;
    {
        const std::lock_guard lock(mutex);
        polled = line;
    }
    const auto context = polled ? std::dynamic_pointer_cast<Actors::ContextActorRef>(polled->dispatcher) : nullptr;
    while (const auto next = context ? context->Peek() : std::nullopt)
        Dispatch(next->Message);
}

void ServerConnection::Send(std::vector<Slot> replySlots,
                            const std::function<AnyMessage(std::int64_t timestamp)>& makeRequest) {
    const std::lock_guard lock(mutex);
    if (state != SocketState::Connecting && state != SocketState::Connected)
        return;
    AnyMessage request = makeRequest(timestamp++);
    if (!replySlots.empty()) {
        line->reply.emplace();
        line->awaited = request.CmdId();
    }
    for (Slot& slot : replySlots)
        Exchange(slot);
    line->handler->Tell(line->dispatcher, std::move(request));
}

Matcher ServerConnection::Dispatch(const std::any& message) {
    return Match(message)
        .Case<IO::SocketMessage>([this](IO::SocketMessage report) { Report(report); })
        .Case<AnyMessage>([this](const AnyMessage& reply) { Answer(reply); });
}

void ServerConnection::Report(IO::SocketMessage report) {
    std::shared_ptr<Line> ended;
    std::optional<Pending> pending; // given back after the callback
    Notice notice;
    {
        const std::lock_guard lock(mutex);
        if (report == IO::SocketMessage::Connected) {
            state = SocketState::Connected;
            notice = line->onConnected;
            pending.swap(line->beginning);
        } else if (report == IO::SocketMessage::Disconnected) {
            notice = line->onDisconnected;
            ended.swap(line);
            state = SocketState::Disconnected;
        }
        if (isClosing)
            return;
    }
    if (notice)
        Guard("connection callback", notice);
}

void ServerConnection::Answer(const AnyMessage& reply) {
    std::optional<Pending> pending; // given back after the callback
    std::function<void(const AnyMessage&)> callback;
    {
        const std::lock_guard lock(mutex);
        const auto slot = slots.find(reply.Type());
        if (slot != slots.end() && !isClosing)
            callback = slot->second;
        if (line && line->awaited == reply.CmdId())
            pending.swap(line->reply);
    }
    if (callback)
        Guard("reply callback", [&] { callback(reply); });
}

}
