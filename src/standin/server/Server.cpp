#include "standin/server/Server.hpp"

#include "engine/core/Log.hpp"

#include <csignal>
#include <poll.h>
#include <ranges>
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

}

Server::Server(World& world, const Replies& replies, Options options)
    : world(world), replies(replies), options(std::move(options)), listener(Socket::Listen(this->options.port)),
      wakener(::eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)), thread([this] { Run(); }) {}

Server::~Server() {
    {
        const auto lock = world.Lock();
        isStopping = true;
    }
    Wake();
    thread.join();
}

void Server::SetOrder(std::uint16_t command, const Order& order) {
    const auto lock = world.Lock();
    orders[command] = order;
}

std::vector<ByteString> Server::Messages(std::uint16_t command) const {
    const auto lock = world.Lock();
    const auto found = received.find(command);
    return found == received.end() ? std::vector<ByteString>() : found->second;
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
        if (std::exchange(isDropping, false))
            connections.clear();
        Accept();
        for (Connection& connection : connections)
            if (!Guard("standin", [&] { Serve(connection); }))
                connection.Close();
        SendPushes();
        for (Connection& connection : connections)
            connection.Flush(Clock::now());
        connections.remove_if(std::mem_fn(&Connection::IsClosed));
    }
    connections.clear();
}

void Server::Wait() {
    using std::chrono::milliseconds;
    std::vector<pollfd> sockets{{listener.Handle(), POLLIN, 0}, {wakener.Handle(), POLLIN, 0}};
    const Clock::time_point now = Clock::now();
    milliseconds patience(-1); // for ever
    for (const Connection& connection : connections) {
        short events = POLLIN;
        if (const std::optional<Clock::time_point> due = connection.NextDue()) {
            const milliseconds left = std::chrono::ceil<milliseconds>(*due - now);
            if (left <= milliseconds(0))
                events |= POLLOUT;
            else if (patience < milliseconds(0) || left < patience)
                patience = left;
        }
        sockets.push_back({connection.Socket(), events, 0});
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

void Server::Serve(Connection& connection) {
    for (const ByteString& request : connection.Receive())
        Answer(connection, request);
}

/// A client that has come back may have left an older connection behind.
void Server::SendPushes() {
    for (Connection& connection : connections | std::views::reverse)
        if (connection.session.player && !connection.IsClosed())
            for (const ByteString& push : connection.session.player->TakePushes())
                connection.Send(Frame(push));
}

void Server::Answer(Connection& connection, const ByteString& request) {
    const auto command = ByteStringReader(request).ReadLE<std::uint16_t>();
    received[command].push_back(request);
    const Order order = TakeOrder(command);
    const std::optional<ByteString> reply = replies.Answer(connection.session, request, order.status);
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
    const Packet packet(message, false);
    return (options.framing == Framing::Twice ? packet.Encode(DummyPacketCipher()) : packet).ToByteString().ToArray();
}

}
