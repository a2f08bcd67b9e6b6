#pragma once

#include "protocol/actors/ActorRef.hpp"
#include "protocol/actors/ThreadGroup.hpp"
#include "protocol/net/Socket.hpp"
#include "protocol/runtime/ByteString.hpp"

#include <atomic>
#include <memory>
#include <mutex>

namespace Quillet::Runtime::IO {

using Actors::ActorPtr;

/// What a socket actor reports. `IsConnected` is a question that a TCP actor answers with `Connected`.
enum class SocketMessage { Connected, Disconnected, Closed, Error, IsConnected };

/// What the handler wants to send, on its way through the delegate.
struct ForwardedBytes {
    ByteString Bytes;
};

/// Stands between a socket actor and its handler: it is told whatever the handler would be, but for `Closed`, and sends
/// by telling the socket actor a byte string with itself as the sender.
class ISocketDelegate : public Actors::ActorRef {
public:
    virtual void SetHandler(ActorPtr handler) = 0;
    /// The socket owns its delegate, not the other way round.
    virtual void SetSocket(std::weak_ptr<Actors::ActorRef> socket) = 0;
};

/// One socket, started once. It has no mailbox: what it is told happens at once, on the teller's thread.
/// The handler is told everything by the socket's one thread, and every end is reported: `Closed` comes last.
class SocketActor : public Actors::ActorRef, public std::enable_shared_from_this<SocketActor> {
public:
    /// The group's threads wait for the network, and must end before the group does: stop the actor first.
    SocketActor(Actors::ThreadGroup& threads, ActorPtr handler) : handler(std::move(handler)), threads(threads) {}

    // To be set before the start.
    void SetDelegate(std::shared_ptr<ISocketDelegate> newDelegate);
    bool UseV6 = false;

    void Stop();

    /// False when the device has lost the network that led to the other side.
    bool HasRoute() const;

protected:
    static constexpr std::size_t BUFFER_SIZE = 65535;

    /// Reports instead of throwing.
    void StartSocket();
    /// On the thread that starts the actor.
    virtual void Prepare(Socket& opened) = 0;
    /// On a thread of the group, until the socket is shut down or fails. The actor stops after it.
    virtual void Run(std::shared_ptr<Socket> opened) = 0;
    /// A fresh socket, in place of the current one. Nothing once the actor is stopped.
    std::shared_ptr<Socket> Open();
    /// Lets the thread go where shutting the socket down doesn't.
    virtual void Interrupt() {}
    /// Just before `Closed`.
    virtual void Stopped() {}
    virtual int Type() const = 0;

    int Family() const;
    void TellNext(std::any message);
    /// Nothing before the start and after the stop.
    std::shared_ptr<Socket> Current() const;
    bool IsTerminated() const { return isTerminated; }

    const ActorPtr handler;
    std::shared_ptr<ISocketDelegate> delegate;

private:
    void End();

    Actors::ThreadGroup& threads;
    std::atomic<bool> isTerminated = false;
    mutable std::mutex mutex;
    std::shared_ptr<Socket> socket;
    bool hasThread = false; // or had one, which reports the end
};

}
