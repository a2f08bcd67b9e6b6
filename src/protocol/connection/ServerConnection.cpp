#include "protocol/connection/ServerConnection.hpp"

#include "engine/core/Log.hpp"
#include "engine/core/Pending.hpp"
#include "protocol/connection/MessageHandler.hpp"
#include "protocol/runtime/Matcher.hpp"
#include "protocol/tls/TlsClientAdapter.hpp"

#include <openssl/ssl.h>

#include <algorithm>
#include <any>
#include <condition_variable>
#include <deque>
#include <utility>

namespace Quillet::Runtime::ServerCommon {

/// What has come and waits for the next `Polling`. While there is too much of it, the socket's thread waits, and so the
/// server.
class ServerConnection::PolledMessages {
public:
    void Add(std::any message) {
        std::unique_lock lock(mutex);
        hasRoom.wait(lock, [this] { return isEnding || messages.size() < MOST; });
        messages.push_back(std::move(message));
    }

    std::size_t Count() const {
        const std::lock_guard lock(mutex);
        return messages.size();
    }

    /// Empty when there is none.
    std::any Take() {
        const std::lock_guard lock(mutex);
        if (messages.empty())
            return {};
        std::any oldest = std::move(messages.front());
        messages.pop_front();
        hasRoom.notify_one();
        return oldest;
    }

    /// The thread has to end, whether anybody polls or not.
    void LetAllIn() {
        const std::lock_guard lock(mutex);
        isEnding = true;
        hasRoom.notify_all();
    }

private:
    static constexpr std::size_t MOST = 256;

    mutable std::mutex mutex;
    std::condition_variable hasRoom;
    std::deque<std::any> messages;
    bool isEnding = false;
};

/// One connection, from socket to callbacks.
struct ServerConnection::Line {
    /// A request without its reply yet.
    struct Waiting {
        std::int64_t number;
        ReplyHandler onReply;
        Pending pending;
    };

    std::shared_ptr<MessageHandler> handler;
    std::shared_ptr<PolledMessages> polled; // where `Polling` is used
    std::shared_ptr<IO::Tcp> socket;
    Notice onConnected, onDisconnected;
    std::map<std::uint16_t, std::deque<Waiting>> waiting; // by the command that the reply comes as, in their order
    std::optional<Pending> beginning{std::in_place}, end;

    void Stop() {
        if (polled)
            polled->LetAllIn();
        socket->Stop();
    }

    /// Those that the reply leaves without a further one, the answered one last. None for a push.
    std::deque<Waiting> TakeAsked(const AnyMessage& reply, bool isNumbered);
    /// Those requests for which such a reply can't come any more, since a later one with this number has ended them.
    std::deque<Waiting> TakeCanceled(std::uint16_t replyId, std::int64_t number);
};

/// OpenSSL must be there before this, so that it cleans up after the process's connections.
ServerConnection::ServerConnection(const MessageTable& messages) : messages(messages) {
    OPENSSL_init_ssl(0, nullptr);
}

ServerConnection::~ServerConnection() {
    std::shared_ptr<Line> last;
    {
        const std::lock_guard lock(mutex);
        isClosing = true;
        last = line;
    }
    if (last)
        last->Stop();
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

bool ServerConnection::HasRoute() const {
    const std::lock_guard lock(mutex);
    return !line || line->socket->HasRoute();
}

int ServerConnection::Signs() const {
    const std::lock_guard lock(mutex);
    return signs;
}

bool ServerConnection::HasReachedV6() const {
    const std::lock_guard lock(mutex);
    return line && state == SocketState::Connected && !line->socket->HasReachedV4();
}

std::int64_t ServerConnection::Timestamp() {
    const std::lock_guard lock(mutex);
    return timestamp++;
}

void ServerConnection::Connect(const std::string& host, int port, Notice onConnected, Notice onDisconnected) {
    const auto next = std::make_shared<Line>();
    {
        const std::lock_guard lock(mutex);
        if (state != SocketState::Disconnected || isClosing)
            return;
        if (settings.UsePolling)
            next->polled = std::make_shared<PolledMessages>();
        next->handler = std::make_shared<MessageHandler>(messages, [this, polled = next->polled](std::any message) {
            if (polled)
                polled->Add(std::move(message));
            else
                Dispatch(message);
        });
        next->socket = std::make_shared<IO::Tcp>(threads, next->handler);
        next->socket->UseV6 = settings.UseV6;
        next->socket->ConnectionTimeout = settings.ConnectionTimeout;
        if (settings.UseSSL)
            next->socket->SetDelegate(std::make_shared<IO::TlsClientAdapter>(
                settings.Validator ? settings.Validator : std::make_shared<IO::BCCertificateValidator>(),
                settings.ServerNames.empty() ? std::vector{host} : settings.ServerNames));
        next->handler->SetSocket(next->socket);
        next->onConnected = std::move(onConnected);
        next->onDisconnected = std::move(onDisconnected);
        line = next;
        state = SocketState::Connecting;
    }
    next->socket->Start(host, port); // may report its end at once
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
    ending->Stop();
}

void ServerConnection::Polling() {
    std::shared_ptr<Line> polled;
    {
        const std::lock_guard lock(mutex);
        polled = line;
    }
    if (!polled || !polled->polled)
        return;
    for (std::size_t left = polled->polled->Count(); left > 0; left--) // no more than that: a flood has no end
        if (const std::any next = polled->polled->Take(); next.has_value())
            Dispatch(next);
}

bool ServerConnection::Send(const AnyMessage& request, ReplyHandler onReply, std::uint16_t replyId) {
    std::shared_ptr<MessageHandler> handler;
    std::int64_t number = 0;
    {
        const std::lock_guard lock(mutex);
        if (state != SocketState::Connected)
            return false;
        number = timestamp++;
        handler = line->handler;
        if (onReply)
            line->waiting[replyId].push_back({number, std::move(onReply), {}});
    }
    handler->Send(request.WithTimestamp(number));
    return true;
}

void ServerConnection::SetPushHandler(std::type_index push, ReplyHandler handler) {
    const std::lock_guard lock(mutex);
    pushHandlers[push].swap(handler); // the old one ends after the lock: what it holds may have a say in its end
}

void ServerConnection::Dispatch(const std::any& message) {
    Match(message)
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
            signs += line->socket->WasEndedByOther();
            ended.swap(line);
            state = SocketState::Disconnected;
        }
        if (isClosing)
            return;
    }
    if (notice)
        Guard("connection callback", notice);
}

/// Servers answer in order, and most also repeat the request's number: that tells when a reply was lost on the way.
std::deque<ServerConnection::Line::Waiting> ServerConnection::Line::TakeAsked(const AnyMessage& reply,
                                                                              bool isNumbered) {
    std::deque<Waiting>& all = waiting[reply.CmdId()];
    const auto numbered = isNumbered ? std::ranges::find(all, reply.Timestamp(), &Waiting::number) : all.end();
    const auto asked = numbered == all.end() ? all.begin() : numbered;
    std::deque<Waiting> answered;
    if (asked != all.end())
        answered.assign(std::make_move_iterator(all.begin()), std::make_move_iterator(asked + 1));
    all.erase(all.begin(), all.begin() + std::ptrdiff_t(answered.size()));
    return answered;
}

std::deque<ServerConnection::Line::Waiting> ServerConnection::Line::TakeCanceled(std::uint16_t replyId,
                                                                                 std::int64_t number) {
    std::deque<Waiting> canceled;
    for (std::deque<Waiting>& all = waiting[replyId]; !all.empty() && all.front().number < number; all.pop_front())
        canceled.push_back(std::move(all.front()));
    return canceled;
}

void ServerConnection::Answer(const AnyMessage& reply) {
    std::deque<Line::Waiting> asked, canceled; // the last one asked is answered; they end after its callback
    ReplyHandler handler;
    {
        const std::lock_guard lock(mutex);
        if (isClosing)
            return;
        signs++;
        const MessageTable::Command& command = *messages.Find(reply.CmdId());
        const bool isNumbered = !command.makeError; // the others bear the decoder's count
        asked = line->TakeAsked(reply, isNumbered);
        if (!asked.empty()) {
            handler = asked.back().onReply;
            if (command.canceled != 0)
                canceled = line->TakeCanceled(command.canceled, asked.back().number);
        } else if (const auto push = pushHandlers.find(reply.Type()); push != pushHandlers.end()) {
            handler = push->second;
        }
    }
    if (handler)
        Guard("reply callback", [&] { handler(reply); });
}

}
