#pragma once

#include "battle/peer/PeerNetworkManager.hpp"
#include "battle/peer/PeerWire.hpp"

struct BattleSetting;

/// The part of a component that keeps something in step with the other player's client. It says its message every
/// second while there is something to agree on, and hears those that are meant for it. Without a network it is silent.
class PeerSync {
public:
    explicit PeerSync(PeerMessageHeader::TargetClass target) : target(target) {}
    virtual ~PeerSync() = default;

    /// Throws when there is no link.
    void InitializePeerSync(const Component& self);
    /// Only battles between two devices need one.
    void InitializePeerSync(const Component& self, const BattleSetting& setting);
    bool IsLinked() const { return networkManager && networkManager->IsConnected(); }

protected:
    static constexpr int REPEATS = 4; // of what would be missed most

    virtual bool IsSync() const = 0;
    virtual PeerMessage CreateSyncMessage() const = 0;
    virtual void ReceivedSyncMessage(const PeerMessage& message) = 0;
    /// All that the other client says comes by here.
    virtual void Hear(const PeerMessage& message) {
        if (message.header.targetClass == target)
            ReceivedSyncMessage(message);
    }

    template <class T>
    PeerMessage MakeMessage(const T& body, std::uint8_t messageType = 0) const {
        return {{target, messageType}, PeerWire::Write(body)};
    }

    /// Once a frame.
    void UpdatePeerSync(float deltaTime);
    /// Says the message now, and again in the frames after this one.
    void Sync(int count = 1);
    void SendMessage(PeerMessage message, int count = 1);

    const PeerMessageHeader::TargetClass target;
    float syncInterval = 1;
    Ref<PeerNetworkManager> networkManager;

private:
    struct Repeat {
        PeerMessage message;
        int left;
    };

    float syncTimer = 0;
    std::vector<Repeat> repeats;
};
