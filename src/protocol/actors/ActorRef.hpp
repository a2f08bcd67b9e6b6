#pragma once

#include "protocol/actors/Mailbox.hpp"

#include <any>
#include <memory>
#include <string>

namespace Quillet::Runtime::Actors {

class ActorRef;
using ActorPtr = std::shared_ptr<ActorRef>;

/// What others talk to an actor through.
class ActorRef {
public:
    virtual ~ActorRef() = default;

    /// From any thread.
    virtual void Tell(ActorPtr sender, std::any message) = 0;

    /// With the main context as the sender.
    void Tell(std::any message);
};

/// A message on its way, and who sent it.
struct InnerMessage {
    ActorPtr Sender; // may be absent
    std::any Message;

    std::string ToString() const;
};

/// Puts what it is told into a mailbox.
class ActorRefImpl : public ActorRef {
public:
    using ActorRef::Tell;
    void Tell(ActorPtr sender, std::any message) override { mailbox.Post({std::move(sender), std::move(message)}); }

    Mailbox<InnerMessage> mailbox;
};

/// A mailbox without a thread: whoever owns it takes the messages out when it suits him.
class ContextActorRef : public ActorRefImpl {
public:
    std::optional<InnerMessage> Peek() { return mailbox.Peek(); }
    void Freeze(bool freeze) { mailbox.Freeze(freeze); }
};

/// A message that says no more than its name.
struct ControlMessage {
    std::string name;

    std::string ToString() const { return name.empty() ? "ControlMessage" : name; }
    friend bool operator==(const ControlMessage&, const ControlMessage&) = default;
};

struct ActorControlMessage {
    /// Ends an actor once it has handled what came before.
    static inline const ControlMessage PoisonPill{"PoisonPill"};
    static inline const ControlMessage Timeout{"Timeout"};
};

}
