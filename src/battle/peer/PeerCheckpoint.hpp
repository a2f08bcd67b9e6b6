#pragma once

#include "battle/peer/PeerSync.hpp"

class BattleManager;

/// Where both clients wait for each other, between two phases.
class PeerCheckpoint : public PeerSync {
public:
    explicit PeerCheckpoint(BattleManager& battle)
        : PeerSync(PeerMessageHeader::TargetClass::BattleManager), battle(battle) {}

    void Update(float deltaTime) { UpdatePeerSync(deltaTime); }

    /// The phase is over here. Only battles over a network have to wait.
    void Reach(int flow, int transitions, bool isVerifyCheckHealth);
    /// Asked once a frame. Gives up the link when the other client doesn't come.
    bool IsWaiting();

    bool isDetectErrorHealth = false; // the clients didn't compute the same

private:
    bool IsSync() const override;
    PeerMessage CreateSyncMessage() const override { return MakeMessage(reached, Request); }
    void ReceivedSyncMessage(const PeerMessage& message) override;
    void CheckVerify(const FlowSyncMessage& other);

    enum MessageType : std::uint8_t { Request, Response };

    BattleManager& battle;
    FlowSyncMessage reached; // the last one
    bool isFlowSynchronized = true, isVerifyCheck = false;
    float flowSyncTimer = 0; // seconds at this checkpoint
};
