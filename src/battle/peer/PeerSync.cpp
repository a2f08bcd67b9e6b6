#include "battle/peer/PeerSync.hpp"

#include "rules/battle/BattleSetting.hpp"

#include <algorithm>
#include <stdexcept>

void PeerSync::InitializePeerSync(const Component& self, const BattleSetting& setting) {
    if (setting.spec.isNetwork)
        InitializePeerSync(self);
}

void PeerSync::InitializePeerSync(const Component& self) {
    if (networkManager)
        return;
    networkManager = PeerNetworkManager::Instance();
    if (!networkManager)
        throw std::runtime_error("there is no link to the other player");
    networkManager->AddReceiver(Bound(&self, [this](const PeerMessage& message) { Hear(message); }));
}

void PeerSync::UpdatePeerSync(float deltaTime) {
    if (!IsLinked())
        return;
    for (Repeat& repeat : repeats) {
        networkManager->SendToPeer(repeat.message);
        repeat.left--;
    }
    std::erase_if(repeats, [](const Repeat& repeat) { return repeat.left <= 0; });
    syncTimer = std::max(0.0f, syncTimer - deltaTime);
    if (syncTimer <= 0)
        Sync();
}

void PeerSync::Sync(int count) {
    if (!IsLinked() || !IsSync())
        return;
    SendMessage(CreateSyncMessage(), count);
    syncTimer = syncInterval;
}

void PeerSync::SendMessage(PeerMessage message, int count) {
    if (!IsLinked())
        return;
    networkManager->SendToPeer(message);
    if (count > 1)
        repeats.push_back({std::move(message), count - 1});
}
