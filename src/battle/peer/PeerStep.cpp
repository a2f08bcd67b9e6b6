#include "battle/peer/PeerStep.hpp"

#include "battle/peer/FriendMatchingManager.hpp"
#include "battle/peer/LoadSyncManager.hpp"
#include "battle/peer/MatchingManager.hpp"
#include "battle/peer/Sync6_3Manager.hpp"
#include "engine/core/FrameClock.hpp"

#include <algorithm>

namespace {

using Header = PeerMessageHeader;

/// From the lobby into the battle. Rated battles begin in the middle.
constexpr std::array<Header, 8> WAY{{{Header::TargetClass::MatchingManager, FriendMatchingManager::TYPE},
                                     {Header::TargetClass::Sync6_3Manager, std::uint8_t(Sync6_3Manager::Ready)},
                                     {Header::TargetClass::MatchingManager, std::uint8_t(MatchingManager::Matching)},
                                     {Header::TargetClass::Sync6_3Manager, std::uint8_t(Sync6_3Manager::CharaSelect)},
                                     {Header::TargetClass::MatchingManager, std::uint8_t(MatchingManager::Ready)},
                                     {Header::TargetClass::LoadSyncManager, LoadSyncManager::TYPE},
                                     {Header::TargetClass::Sync6_3Manager, std::uint8_t(Sync6_3Manager::Loading)},
                                     {Header::TargetClass::BattleManager, 0}}};

/// Whoever speaks of another step is through with this one. Some leave steps out, but the battle comes right after the
/// last: friends who are back in the lobby may still hear of the one before.
bool IsBehind(const Header& own, const Header& other) {
    const auto ownPlace = std::ranges::find(WAY, own), otherPlace = std::ranges::find(WAY, other);
    return ownPlace < otherPlace && otherPlace != WAY.end() &&
           (otherPlace + 1 != WAY.end() || ownPlace + 1 == otherPlace);
}

}

PeerStep::PeerStep(Header::TargetClass target) : PeerSync(target) {
    syncInterval = 0.1f;
}

void PeerStep::Begin(std::uint8_t newType) {
    type = newType;
    isOver = false;
    InitializePeerSync(*this);
    Sync();
}

void PeerStep::Update() {
    isOver |= !IsLinked();
    if (!isOver)
        UpdatePeerSync(Clock().UnscaledDeltaTime());
}

void PeerStep::Hear(const PeerMessage& message) {
    const Header own{target, type};
    if (isOver)
        return;
    if (message.header == own)
        ReceivedSyncMessage(message);
    else if (IsBehind(own, message.header))
        OnOtherWentOn();
}

void PeerHandshake::Begin(std::uint8_t newType) {
    isReady = isFinish = isSyncEnd = false;
    PeerStep::Begin(newType);
}

void PeerHandshake::SetReady() {
    isReady = true;
    Sync(REPEATS);
}

void PeerHandshake::Hear(bool isOtherReady, bool hasOtherHeard) {
    isSyncEnd |= hasOtherHeard;
    if (isOtherReady && !std::exchange(isFinish, true))
        Sync(REPEATS); // so that both go on at the same time
}
