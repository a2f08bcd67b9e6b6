/*
 * Gives an actor a thread of its own and feeds it messages one at a time. ActorOf ties actor and
 * reference together and calls PreStart on the caller's thread. Only then does Run begin on the
 * new thread, taking from the reference's mailbox until a poison pill or a freeze ends the loop,
 * after which PostStop runs there too.
 */
#include "protocol/actors/ActorSystem.hpp"

#include "protocol/actors/Logger.hpp"

namespace Quillet::Runtime::Actors {

namespace {

class SimpleActor : public Actor {
public:
    explicit SimpleActor(ActorSystem::ReceiveFunction receive) : receive(std::move(receive)) {}
    Matcher Receive(const ActorPtr& sender, const std::any& message) override { return receive(sender, message); }

private:
    ActorSystem::ReceiveFunction receive;
};

template <class Call>
bool Guarded(Call&& call) {
    try {
        call();
        return true;
    } catch (...) {
        Logger::Exception();
        return false;
    }
}

}

const std::shared_ptr<ContextActorRef>& ActorSystem::MainContext() {
    static const auto* const context = new auto(std::make_shared<ContextActorRef>()); // threads use it to the last
    return *context;
}

ActorPtr ActorSystem::ActorOf(ThreadGroup& threads, std::shared_ptr<Actor> actor) {
    const auto reference = std::make_shared<ActorRefImpl>();
    // Set before PreStart and the thread, since both may already need the actor's own reference.
    actor->self = reference;
    actor->PreStart();
    threads.Start([actor = std::move(actor), reference] { Run(*actor, reference->mailbox); });
    return reference;
}

ActorPtr ActorSystem::ActorOf(ThreadGroup& threads, ReceiveFunction receive) {
    return ActorOf(threads, std::make_shared<SimpleActor>(std::move(receive)));
}

void ActorSystem::Run(Actor& actor, Mailbox<InnerMessage>& mailbox) {
    while (!actor.isTerminated) {
        const std::optional<InnerMessage> next = mailbox.BlockPeek();
        if (!next)
            break;
        // The pointer form yields null for a message of another type instead of throwing.
        const auto* const control = std::any_cast<ControlMessage>(&next->Message);
        if (control && *control == ActorControlMessage::PoisonPill) {
            Logger::Info("Terminate Actor");
            actor.isTerminated = true;
        } else if (!Guarded([&] { actor.Receive(next->Sender, next->Message); })) {
            Guarded([&] { actor.ReceiveFailed(); });
        }
    }
    // Freezing comes first: a message posted after Clear to an open mailbox would stay there
    // unread.
    mailbox.Freeze(true);
    mailbox.Clear();
    Guarded([&] { actor.PostStop(); });
}

}
