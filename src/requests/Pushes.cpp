#include "requests/Pushes.hpp"

#include "protocol/api/API.hpp"

using namespace Zephyk::Api;

/// A push may come with the reply that makes somebody listen to it, so they are kept from the beginning.
Pushes::Pushes() : connection(API::Connection()) {
    Listen(CallbackOf<const FriendMatchRequestResponse&>());
    Listen(CallbackOf<const FrinedMatchCanceledResponse&>());
    Listen(CallbackOf<const RecvPeerInfoResponse&>());
}

void Pushes::Deliver() {
    std::vector<AnyMessage> come;
    {
        const std::lock_guard lock(box->mutex);
        come.swap(box->messages);
    }
    for (const AnyMessage& message : come)
        if (const auto found = listeners.find(message.Type()); found != listeners.end()) {
            const auto listener = found->second; // it may listen anew
            listener(message);
        }
}
