#pragma once

#include "battle/peer/PeerStep.hpp"

struct Sync6_3Message {
    bool isReady = false, isFinish = false;
    FIELDS(isReady, isFinish)
};

/// Lets both players' clients go on together: out of the lobby, after the choice of three among six, and into the
/// battle.
class Sync6_3Manager : public PeerHandshake {
public:
    enum SyncMode : std::uint8_t { Invalid, Matching, Ready, CharaSelect, Loading };

    Sync6_3Manager() : PeerHandshake(PeerMessageHeader::TargetClass::Sync6_3Manager) {}
    FIELDS()

    void Initialize(SyncMode mode) { Begin(mode); }

private:
    PeerMessage CreateSyncMessage() const override { return MakeOwnMessage(Sync6_3Message{isReady, isFinish}); }
    void ReceivedSyncMessage(const PeerMessage& message) override {
        if (const auto told = PeerWire::Read<Sync6_3Message>(message.body))
            PeerHandshake::Hear(told->isReady, told->isFinish);
    }
};
