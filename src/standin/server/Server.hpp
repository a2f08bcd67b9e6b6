#pragma once

#include "standin/server/Connection.hpp"
#include "standin/server/Order.hpp"
#include "standin/server/Socket.hpp"

#include <list>
#include <thread>

namespace StandIn {

/// Answers clients over TCP on this device, on a thread of its own, until its end.
class Server {
public:
    /// Both are seen in the wild.
    enum class Framing { Twice, Once };

    struct Options {
        std::uint16_t port = 0; // 0: the system chooses one
        TlsContext tls;         // none: plain TCP
        Framing framing = Framing::Twice;
        bool isOpen = true; // else clients wait until it is opened
    };

    Server(World& world, const Replies& replies, Options options);
    ~Server();

    void Open();

    std::uint16_t Port() const { return listener.Port(); }

    /// Replaces an earlier order for the command.
    void SetOrder(std::uint16_t command, const Order& order);

    /// How often a command has come.
    int Received(std::uint16_t command) const;

    /// Sends a message that the client didn't ask for.
    template <Quillet::Runtime::ResponseType Message>
    void Push(std::int64_t uid, const Message& message) {
        {
            const auto lock = world.Lock();
            world.GetPlayer(uid).Push(message);
        }
        Wake();
    }

    /// Closes all connections, as when the server restarts.
    void DropAll();

    /// Closes the next connections as they come, as when the server is overloaded.
    void RefuseConnections(int count);

    /// Looks after its connections at once, as somebody else has changed something.
    void Wake();

private:
    void Run();
    void Wait();
    void Accept();
    void Serve(Connection& connection);
    void SendPushes();
    void Answer(Connection& connection, const Quillet::Runtime::ByteString& request);
    Order TakeOrder(std::uint16_t command);
    Quillet::Runtime::Bytes Frame(const Quillet::Runtime::ByteString& message) const;

    World& world;
    const Replies& replies;
    const Options options;
    const Socket listener, wakener;

    // Under the world's lock.
    std::map<std::uint16_t, Order> orders;
    std::map<std::uint16_t, int> received; // how often
    bool isStopping = false, isDropping = false;
    int refusals = 0;

    std::list<Connection> connections; // of the thread alone
    std::thread thread;
};

}
