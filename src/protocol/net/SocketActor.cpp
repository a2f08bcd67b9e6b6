#include "protocol/net/SocketActor.hpp"

#include "protocol/actors/Logger.hpp"
#include "protocol/net/SocketException.hpp"

namespace Quillet::Runtime::IO {

void SocketActor::SetDelegate(std::shared_ptr<ISocketDelegate> newDelegate) {
    delegate = std::move(newDelegate);
    if (!delegate)
        return;
    delegate->SetSocket(weak_from_this());
    delegate->SetHandler(handler);
}

void SocketActor::StartSocket() {
    try {
        if (const std::shared_ptr<Socket> opened = Open())
            threads.Start([self = shared_from_this(), opened] {
                self->Run(opened);
                self->End();
            });
    } catch (const SocketException& error) {
        Logger::Warn("SocketException on start [{0}]: {1}", {error.Code(), error.what()});
        Stop();
    } catch (...) {
        Logger::Exception();
        if (hasThread)
            End(); // it couldn't be started
        else
            Stop();
    }
}

std::shared_ptr<Socket> SocketActor::Open() {
    const auto opened = std::make_shared<Socket>(Family(), Type());
    Prepare(*opened);
    const std::lock_guard lock(mutex);
    if (isTerminated)
        return nullptr; // whoever stopped the actor couldn't shut this one down
    socket = opened;
    hasThread = true;
    return opened;
}

void SocketActor::Stop() {
    if (isTerminated.exchange(true))
        return;
    std::unique_lock lock(mutex);
    const std::shared_ptr<Socket> running = socket;
    const bool isReported = hasThread;
    lock.unlock();
    if (running)
        running->ShutDown();
    Interrupt();
    if (!isReported)
        End();
}

bool SocketActor::HasRoute() const {
    const std::shared_ptr<Socket> current = Current();
    return !current || current->HasRoute();
}

void SocketActor::End() {
    isTerminated = true;
    {
        const std::lock_guard lock(mutex);
        socket = nullptr;
    }
    Stopped();
    handler->Tell(shared_from_this(), SocketMessage::Closed);
}

int SocketActor::Family() const {
    return UseV6 ? AF_INET6 : AF_INET;
}

void SocketActor::TellNext(std::any message) {
    const ActorPtr next = delegate ? delegate : handler;
    next->Tell(shared_from_this(), std::move(message));
}

std::shared_ptr<Socket> SocketActor::Current() const {
    const std::lock_guard lock(mutex);
    return socket;
}

}
