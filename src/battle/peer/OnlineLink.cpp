#include "battle/peer/OnlineLink.hpp"

#include "battle/peer/PeerWire.hpp"
#include "engine/core/FrameClock.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"

#include <bit>
#include <chrono>
#include <numeric>

using namespace Zephyk::Api;

namespace {

/// Runs on while the app is put aside.
double RealTime() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

VersionCheckMessage OwnVersion() {
    const NetworkConfig& config = *NetworkConfig::Instance();
    return {.binary = config.appVersion, .master = config.MasterVersion()};
}

}

Ref<OnlineLink> OnlineLink::Open() {
    if (!Instance())
        ClientRequest::Instance()->GetGameObject().AddChild("link").Add<OnlineLink>();
    return dynamic_cast<OnlineLink*>(Instance().Get());
}

Routine OnlineLink::ProcRequestMatching(MatchingType type, int roomId) {
    EndMatching();
    p2pConnection = ConnectionStatus::Searching;
    co_yield FindOpponent(roomId);
    if (opponentId != 0)
        co_yield OpenLink();
    if (IsChecking() && type <= MatchingType::Casual)
        co_yield CheckPing();
    if (IsChecking())
        co_yield CheckVersion();
    if (IsChecking())
        p2pConnection = ConnectionStatus::Connected;
    else
        EndMatching();
}

Routine OnlineLink::FindOpponent(int roomId) {
    opponentInfo.reset();
    co_yield ClientRequest::RequestRankMatch(
        {.roomId = std::uint8_t(roomId)},
        Bound(this,
              [this](const RequestRankMatchResponse& reply) {
                  if (reply.uid == ClientRequest::Instance()->UserId())
                      return;
                  opponentId = reply.uid;
                  isControlling = reply.controlling == 1;
              }),
        Bound(this, [](const RequestRankMatchResponse&) { return false; }),
        Bound(this, [this](const RecvPeerInfoResponse& info) { opponentInfo = info; }));
}

Routine OnlineLink::OpenLink() {
    p2pConnection = ConnectionStatus::Connecting;
    connectionEnd = Clock().UnscaledTime() + connectionTimeOut;
    const auto isIn = [this](IceLink::State state) { return link && link->GetState() == state; };
    co_yield ClientRequest::RequestTurnEx(Bound(this, [this](const RequestTurnExResponse& reply) {
        if (p2pConnection == ConnectionStatus::Connecting) // else somebody has changed his mind
            link = std::make_unique<IceLink>(reply.turnServer, isControlling, ways);
    }));
    while (isIn(IceLink::State::Gathering))
        co_yield NextFrame;
    if (!isIn(IceLink::State::Gathered))
        co_return;
    co_yield ClientRequest::SendPeerInfo({.uid = opponentId, .myPeerInfo = link->LocalInfo()});
    while (isIn(IceLink::State::Gathered)) {
        if (opponentInfo && opponentInfo->from == opponentId)
            link->Connect(opponentInfo->opponentPeerInfo);
        else
            co_yield NextFrame;
    }
    while (isIn(IceLink::State::Checking))
        co_yield NextFrame;
    if (!isIn(IceLink::State::Connected))
        co_return;
    checks = {};
    connectionWarning = false;
    connectedType = int(link->ConnectedType());
    p2pConnection = ConnectionStatus::Checking;
}

/// The controlling side measures. Both go on once it is content.
Routine OnlineLink::CheckPing() {
    constexpr std::size_t COUNT = 10;
    constexpr double LIMIT = 1; // seconds, there and back
    while (IsChecking() && isControlling && checks.pings.size() < COUNT) {
        const auto now = std::bit_cast<std::array<char, sizeof(float)>>(float(Clock().UnscaledTime()));
        Say(LinkMessage::Ping, {now.begin(), now.end()});
        co_yield NextFrame;
    }
    if (std::reduce(checks.pings.begin(), checks.pings.end()) > LIMIT * double(checks.pings.size()))
        co_return EndMatching();
    while (IsChecking() && !checks.isPingAccepted) {
        if (isControlling)
            Say(LinkMessage::PingSucceeded);
        co_yield NextFrame;
    }
}

Routine OnlineLink::CheckVersion() {
    while (IsChecking() && !checks.areWeRight) {
        Say(LinkMessage::Version, PeerWire::Write(OwnVersion()));
        const double next = Clock().UnscaledTime() + 1;
        while (IsChecking() && !checks.areWeRight && Clock().UnscaledTime() < next)
            co_yield NextFrame;
    }
    while (IsChecking() && !checks.isOpponentRight)
        co_yield NextFrame;
    if (!checks.areWeRight.value_or(false) || !checks.isOpponentRight.value_or(false))
        EndMatching();
}

void OnlineLink::Update() {
    PeerNetworkManager::Update();
    if (closing)
        closing->Poll();
    if (closing && closing->IsClosed())
        closing.reset();
    if (link)
        link->Poll();
    while (const std::optional<std::string> datagram = link ? link->Receive() : std::nullopt)
        Receive(*datagram);
    const bool isOpening = p2pConnection == ConnectionStatus::Connecting || IsChecking();
    if (isOpening && (Clock().UnscaledTime() > connectionEnd || (link && link->GetState() == IceLink::State::Failed)))
        EndMatching();
    if (!IsConnected())
        return;
    connectedType = int(link->ConnectedType()); // a better way may have been found
    if (link->GetState() == IceLink::State::Failed)
        ForceDisconnect(ErrorType::IceLinkError, checks.suspendKey >= 0);
    else
        CheckSilence();
}

void OnlineLink::SendToPeer(const PeerMessage& message) {
    if (p2pConnection < ConnectionStatus::Checking)
        return;
    const std::string header{char(message.header.targetClass), char(message.header.messageType & 15)};
    link->Send(header + message.body);
}

void OnlineLink::Say(LinkMessage type, std::string body) {
    SendToPeer({{PeerMessageHeader::TargetClass::PeerNetworkManager, std::uint8_t(type)}, std::move(body)});
}

void OnlineLink::Receive(std::string_view datagram) {
    if (datagram.size() < 2 || p2pConnection < ConnectionStatus::Checking)
        return;
    checks.silence = 0;
    checks.questions = 0;
    connectionWarning = false;
    const PeerMessage message{{PeerMessageHeader::TargetClass(datagram[0]), std::uint8_t(datagram[1] & 15)},
                              std::string(datagram.substr(2))};
    if (message.header.targetClass == PeerMessageHeader::TargetClass::PeerNetworkManager)
        OnLinkMessage(LinkMessage(message.header.messageType), message.body);
    else
        OnReceivedMessage(message);
}

void OnlineLink::OnLinkMessage(LinkMessage type, const std::string& body) {
    using enum LinkMessage;
    if (type == Check) {
        Say(Response);
    } else if (type == Ping && !isControlling) {
        Say(Ping, body);
    } else if (std::array<char, sizeof(float)> sent{}; type == Ping && body.size() >= sent.size()) {
        std::copy_n(body.begin(), sent.size(), sent.begin());
        checks.pings.push_back(float(Clock().UnscaledTime()) - std::bit_cast<float>(sent));
    } else if (type == PingSucceeded || type == PingSucceededResponse) {
        checks.isPingAccepted = true;
        if (type == PingSucceeded)
            Say(PingSucceededResponse);
    } else if (type == VersionResult && !body.empty()) {
        checks.areWeRight = body.front() != 0;
    } else if (const auto version = PeerWire::Read<VersionCheckMessage>(body); type == Version && version) {
        checks.isOpponentRight = *version == OwnVersion();
        Say(VersionResult, std::string(1, char(*checks.isOpponentRight)));
    } else if (const auto check = PeerWire::Read<SuspendCheckMessage>(body); type == SuspendCheck && check) {
        if (!check->isResponse)
            Say(SuspendCheck, PeerWire::Write(SuspendCheckMessage{true, check->key}));
        else if (check->key == checks.suspendKey)
            checks.suspendKey = -1;
    }
}

void OnlineLink::CheckSilence() {
    checks.silence += Clock().UnscaledDeltaTime();
    if (checks.silence < noneResponseLimitTime)
        return;
    connectionWarning = checks.questions > 0;
    if (++checks.questions >= noneResponseLimitCount)
        return ForceDisconnect(ErrorType::NoneResponseError, checks.suspendKey >= 0);
    Say(LinkMessage::Check);
    checks.silence = 0;
}

void OnlineLink::OnApplicationPause(bool isPaused) {
    if (p2pConnection < ConnectionStatus::Checking)
        return;
    if (isPaused) {
        checks.suspendBegin = RealTime();
        return;
    }
    const double length = RealTime() - checks.suspendBegin;
    checks.suspendTotal += length;
    if (length > suspendLimitTime || checks.suspendTotal > suspendLimitTotalTime)
        return ForceDisconnect(ErrorType::LongSuspendError, true);
    checks.suspendKey = Clock().Frame();
    Say(LinkMessage::SuspendCheck, PeerWire::Write(SuspendCheckMessage{false, checks.suspendKey}));
}

void OnlineLink::EndMatching() {
    p2pConnection = ConnectionStatus::Disconnected;
    opponentId = 0;
    if (!link)
        return;
    link->Close();
    closing = std::move(link);
}
