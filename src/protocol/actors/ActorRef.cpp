#include "protocol/actors/ActorRef.hpp"

#include "engine/core/Log.hpp"
#include "protocol/actors/ActorSystem.hpp"

namespace Quillet::Runtime::Actors {

namespace {

/// Only the type of most messages: some hold secrets.
std::string TextOf(const std::any& message) {
    const auto* const control = std::any_cast<ControlMessage>(&message);
    return control ? control->ToString() : TypeName(message.type());
}

}

void ActorRef::Tell(std::any message) {
    Tell(ActorSystem::MainContext(), std::move(message));
}

std::string InnerMessage::ToString() const {
    const ActorRef* const sender = Sender.get();
    return "InnerMessage(" + (sender ? TypeName(typeid(*sender)) : "") + "," + TextOf(Message) + ")";
}

}
