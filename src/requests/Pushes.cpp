#include "requests/Pushes.hpp"

#include "protocol/api/API.hpp"

Pushes::Pushes() : connection(Zephyk::Api::API::Connection()) {}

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
