#include "requests/Exchange.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"

using Quillet::Runtime::ServerCommon::SocketState;

Exchange::Exchange(ServerConnection& connection, const AnyMessage& request, std::uint16_t replyId)
    : connection(connection), start(Application::Current().Clock().UnscaledTime()) {
    const auto store = [box = box](const AnyMessage& reply) {
        const std::lock_guard lock(box->mutex);
        box->reply = reply;
    };
    connection.Send(request, store, replyId);
}

bool Exchange::KeepWaiting() const {
    const bool isOpen = connection.State() == SocketState::Connected; // asked first: a reply comes before the end
    const bool isInTime = Application::Current().Clock().UnscaledTime() - start <= kNetworkTimeout;
    return isOpen && isInTime && !Reply();
}

std::optional<Exchange::AnyMessage> Exchange::Reply() const {
    const std::lock_guard lock(box->mutex);
    return box->reply;
}
