#pragma once

#include "battle/peer/PeerMessages.hpp"
#include "engine/core/SingletonComponent.hpp"

/// The link to the other player's client. Datagrams can be late, lost, doubled or out of order.
class PeerNetworkManager : public SingletonComponent<PeerNetworkManager> {
public:
    enum class ErrorType { SequenceManagerError = 7, BattleFlowError };
    using Handler = CallbackOf<const PeerMessage&>;

    virtual bool IsConnected() const = 0;
    virtual void SendToPeer(const PeerMessage& message) = 0;
    /// The battle can't go on. Whoever began it is told, and ends it.
    virtual void ForceDisconnect(ErrorType error) = 0;

    bool connectionWarning = false; // the other client is silent for longer than it should be

    void AddReceiver(Handler handler) {
        std::erase_if(receivers, [](const Handler& old) { return old.IsOrphaned(); });
        receivers.push_back(std::move(handler));
    }

protected:
    /// On the main thread.
    void OnReceivedMessage(const PeerMessage& message) const {
        for (const Handler& handler : std::vector(receivers))
            handler(message);
    }

private:
    std::vector<Handler> receivers;
};
