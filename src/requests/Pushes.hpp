#pragma once

#include "engine/core/Callback.hpp"
#include "protocol/connection/ServerConnection.hpp"

/// What the agent server sends unasked. The connection's thread only keeps it: the main thread delivers it.
class Pushes {
public:
    using AnyMessage = Quillet::Runtime::AnyMessage;

    Pushes();

    /// In place of an earlier callback for the same message. With an empty one the message reaches nobody.
    template <class Push>
    void Listen(CallbackOf<const Push&> callback) {
        listeners[typeid(Push)] = [callback](const AnyMessage& push) { callback(*push.As<Push>()); };
        connection.SetCallback<Push>([box = box](const Push& push) { box->Add(push); });
    }

    /// Sends a request past the queue, and delivers its reply in the same way.
    template <class Reply>
    void Ask(const AnyMessage& request, CallbackOf<const Reply&> callback) {
        listeners[typeid(Reply)] = [callback](const AnyMessage& reply) { callback(*reply.As<Reply>()); };
        connection.Send(request, [box = box](const AnyMessage& reply) { box->Add(reply); });
    }

    void Deliver();

private:
    struct Box {
        std::mutex mutex;
        std::vector<AnyMessage> messages;

        void Add(AnyMessage message) {
            const std::lock_guard lock(mutex);
            messages.push_back(std::move(message));
        }
    };

    Quillet::Runtime::ServerCommon::ServerConnection& connection;
    std::shared_ptr<Box> box = std::make_shared<Box>(); // the connection outlives this
    std::map<std::type_index, std::function<void(const AnyMessage& message)>> listeners;
};
