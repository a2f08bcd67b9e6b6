#include "standin/server/Server.hpp"

#include "engine/core/Log.hpp"
#include "standin/Presence.hpp"

#include <algorithm>
#include <csignal>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

using namespace Quillet::Runtime;

namespace StandIn {

namespace {

/// The bytes that go out in place of a reply.
Bytes Spoil(Bytes frame, Order::Reply reply) {
    if (reply == Order::Reply::None)
        frame.clear();
    else if (reply == Order::Reply::Half)
        frame.resize(frame.size() / 2);
    else if (reply == Order::Reply::Damaged)
        frame.back() ^= 0xFF;
    return frame;
}

/// That of the player whose newest connection this is.
Presence* PresenceOn(const Connection& connection) {
    Player* const player = connection.session.player;
    Presence* const presence = player ? &player->Get<Presence>() : nullptr;
    return presence && presence->session == &connection.session ? presence : nullptr;
}

void Leave(const Connection& connection) {
    if (Presence* const presence = PresenceOn(connection))
        *presence = {};
}

}

Server::Server(World& world, const Replies& replies, Options options)
    : world(world), replies(replies), options(std::move(options)), listener(Socket::Listen(this->options.port)),
      wakener(::eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {
    if (this->options.isOpen)
        Open();
}

void Server::Open() {
    thread = std::thread([this] { Run(); });
}

Server::~Server() {
    {
        const auto lock = world.Lock();
        isStopping = true;
    }
    Wake();
    if (thread.joinable())
        thread.join();
}

void Server::SetOrder(std::uint16_t command, const Order& order) {
    const auto lock = world.Lock();
    orders[command] = order;
}

int Server::Received(std::uint16_t command) const {
    const auto lock = world.Lock();
    const auto found = received.find(command);
    return found == received.end() ? 0 : found->second;
}

void Server::DropAll() {
    {
        const auto lock = world.Lock();
        isDropping = true;
    }
    Wake();
}

void Server::RefuseConnections(int count) {
    const auto lock = world.Lock();
    refusals = count;
}

void Server::Wake() {
    ::eventfd_write(wakener.Handle(), 1);
}

void Server::Run() {
    // Writing to a client that is gone must not end the process.
    sigset_t broken;
    sigemptyset(&broken);
    sigaddset(&broken, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &broken, nullptr);

    while (true) {
        Wait();
        const auto lock = world.Lock();
        if (isStopping)
            break;
        if (std::exchange(isDropping, false)) {
            std::ranges::for_each(connections, Leave);
            connections.clear();
        }
        Accept();
        for (Connection& connection : connections)
            if (connection.session.IsOver() || !Guard("standin", [&] { Serve(connection); }))
                connection.Close();
        SendPushes();
        for (Connection& connection : connections)
            connection.Flush(Clock::now());
        connections.remove_if([](const Connection& connection) {
            if (connection.IsClosed())
                Leave(connection);
            return connection.IsClosed();
        });
    }
    const auto lock = world.Lock();
    std::ranges::for_each(connections, Leave);
    connections.clear();
}

/// For a second at most: a newer connection may have replaced one that says nothing.
void Server::Wait() {
    using std::chrono::milliseconds;
    std::vector<pollfd> sockets{{listener.Handle(), POLLIN, 0}, {wakener.Handle(), POLLIN, 0}};
    const Clock::time_point now = Clock::now();
    milliseconds patience = std::chrono::seconds(1);
    const auto wakeAt = [&](Clock::time_point time) {
        patience = std::clamp(std::chrono::ceil<milliseconds>(time - now), milliseconds(0), patience);
    };
    {
        const auto lock = world.Lock();
        for (const Connection& connection : connections) {
            short events = connection.session.IsOver() ? 0 : POLLIN; // nobody listens to it any more
            const std::optional<Clock::time_point> due = connection.NextDue();
            if (due && *due <= now)
                events |= POLLOUT;
            else if (due)
                wakeAt(*due);
            if (const Presence* const presence = PresenceOn(connection); presence && presence->postponed)
                wakeAt(presence->postponed->due);
            sockets.push_back({connection.Socket(), events, 0});
        }
    }
    ::poll(sockets.data(), sockets.size(), static_cast<int>(patience.count()));
    eventfd_t ignored;
    ::eventfd_read(wakener.Handle(), &ignored);
}

void Server::Accept() {
    while (true) {
        const int handle = ::accept4(listener.Handle(), nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
        if (handle < 0)
            return;
        if (refusals > 0) {
            refusals--;
            ::close(handle);
        } else {
            connections.emplace_back(handle, options.tls, world);
        }
    }
}

/// What a player was sent before the request goes out before its reply.
void Server::Serve(Connection& connection) {
    for (const ByteString& request : connection.Receive()) {
        SendPushes();
        Answer(connection, request);
    }
}

/// A client that has come back may have left an older connection behind.
void Server::SendPushes() {
    for (const Connection& connection : connections)
        if (Presence* const presence = PresenceOn(connection);
            presence && !connection.IsClosed() && presence->postponed && presence->postponed->due <= Clock::now())
            std::exchange(presence->postponed, std::nullopt)->action(); // others may hear of it, too
    for (Connection& connection : connections)
        if (PresenceOn(connection) && !connection.IsClosed())
            for (const ByteString& push : connection.session.player->TakePushes())
                connection.Send(Frame(push));
}

void Server::Answer(Connection& connection, const ByteString& request) {
    const auto command = ByteStringReader(request).ReadLE<std::uint16_t>();
    const Order order = TakeOrder(command);
    const std::optional<ByteString> reply = replies.Answer(connection.session, request, order.status);
    received[command]++;
    const Clock::time_point due = order.delay.count() > 0 ? Clock::now() + order.delay : Clock::time_point();
    if (reply) {
        const ByteString sent = order.reply == Order::Reply::Nonsense ? ByteString(Bytes(5, 0xEE))
                                : order.change                        ? order.change(*reply)
                                                                      : *reply;
        connection.Send(Spoil(Frame(sent), order.reply), due);
    }
    if (order.drop)
        connection.Close(due);
}

/// Without an order all goes well.
Order Server::TakeOrder(std::uint16_t command) {
    const auto found = orders.find(command);
    if (found == orders.end())
        return {};
    const Order order = found->second;
    if (--found->second.times <= 0)
        orders.erase(found);
    return order;
}

Bytes Server::Frame(const ByteString& message) const {
    const Packet inner(message, false);
    const Packet packet = options.framing == Framing::Twice ? inner.Encode(DummyPacketCipher()) : inner;
    if (packet.Body().Length() > Packet::MAX_PACKET_SIZE) // such as the list of a player with too many friends
        Log("stand-in server", "no client takes command " +
                                   std::to_string(ByteStringReader(message).ReadLE<std::uint16_t>()) + " with " +
                                   std::to_string(packet.Body().Length()) + " bytes");
    return packet.ToByteString().ToArray();
}

}
