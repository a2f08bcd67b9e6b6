#pragma once

#include "protocol/actors/ActorRef.hpp"
#include "protocol/runtime/Matcher.hpp"

#include <atomic>

namespace Quillet::Runtime::Actors {

/// Handles messages one at a time, on a thread of its own. See ActorSystem::ActorOf.
class Actor {
public:
    virtual ~Actor() = default;

    bool IsTerminated() const { return isTerminated; }
    const ActorPtr& Self() const { return self; }

    /// Ends the actor after the next message; the poison pill also wakes one that waits.
    void Stop() { isTerminated = true; }

    /// On the thread that starts the actor.
    virtual void PreStart() {}
    /// On the actor's thread, once it handles no more messages.
    virtual void PostStop() {}

    /// An exception is logged, and then `ReceiveFailed` decides.
    virtual Matcher Receive(const ActorPtr& sender, const std::any& message) = 0;
    /// By default the actor goes on with the next message.
    virtual void ReceiveFailed() {}

private:
    friend class ActorSystem;

    std::atomic<bool> isTerminated = false;
    ActorPtr self;
};

}
