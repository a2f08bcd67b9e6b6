#pragma once

#include "protocol/actors/Actor.hpp"
#include "protocol/actors/ThreadGroup.hpp"

#include <functional>

namespace Quillet::Runtime::Actors {

/// Starts actors.
class ActorSystem {
public:
    using ReceiveFunction = std::function<Matcher(const ActorPtr& sender, const std::any& message)>;

    /// The sender of whatever is told without one.
    static const std::shared_ptr<ContextActorRef>& MainContext();

    /// The actor lives as long as its thread, which belongs to the group.
    static ActorPtr ActorOf(ThreadGroup& threads, std::shared_ptr<Actor> actor);
    static ActorPtr ActorOf(ThreadGroup& threads, ReceiveFunction receive);

private:
    static void Run(Actor& actor, Mailbox<InnerMessage>& mailbox);
};

}
