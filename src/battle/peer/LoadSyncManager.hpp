#pragma once

#include "battle/peer/PeerStep.hpp"

#include <algorithm>

struct LoadSyncMessage {
    bool isReady = false, isFinish = false;
    float progress = 0;
    FIELDS(isReady, isFinish, progress)
};

/// Tells the other player how far this client has loaded the battle, from 0 to 1, and hears the same of him.
class LoadSyncManager : public PeerHandshake {
public:
    static constexpr std::uint8_t TYPE = 0;

    LoadSyncManager() : PeerHandshake(PeerMessageHeader::TargetClass::LoadSyncManager) {}
    FIELDS()

    void Initialize() {
        myProgress = enemyProgress = 0;
        Begin(TYPE);
    }
    void UpdateMyProgress(float rate) { myProgress = rate; }
    float EnemyProgress() const { return enemyProgress; }

private:
    PeerMessage CreateSyncMessage() const override {
        return MakeOwnMessage(LoadSyncMessage{isReady, isFinish, myProgress});
    }
    void ReceivedSyncMessage(const PeerMessage& message) override {
        const auto told = PeerWire::Read<LoadSyncMessage>(message.body);
        if (!told)
            return;
        PeerHandshake::Hear(told->isReady, told->isFinish);
        enemyProgress = std::max(enemyProgress, told->progress);
    }
    void OnOtherWentOn() override {
        PeerHandshake::OnOtherWentOn();
        enemyProgress = 1;
    }

    float myProgress = 0, enemyProgress = 0;
};
