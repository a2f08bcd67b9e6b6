#include "battle/peer/OnlineLink.hpp"

#include "battle/peer/PeerWire.hpp"
#include "data/master/SettingGroup.hpp"
#include "engine/Application.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/Template.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/api/API.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/Exchange.hpp"
#include "requests/NetworkConfig.hpp"
#include "requests/ServerAccess.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <bit>
#include <limits>
#include <numeric>

using namespace Zephyk::Api;

namespace {

constexpr std::size_t PINGS = 10;

/// Seconds. Runs on while the app is put aside, and while the device sleeps.
double RealTime() {
    return double(Application::Current().GetDevice().clock.uptime()) / 1000;
}

VersionCheckMessage OwnVersion() {
    const NetworkConfig& config = *NetworkConfig::Instance();
    return {.binary = config.appVersion, .assetBundle = config.AssetVersion(), .master = config.MasterVersion()};
}

int Setting(const char* name, int otherwise) {
    const auto setting = common_setting::GetData(name);
    return setting ? TryParseNumber<int>(setting->value).value_or(otherwise) : otherwise;
}

/// What the server has said to a question of which the player knows nothing: whatever goes wrong, only this try fails.
template <class Reply>
std::optional<Reply> ReplyTo(const Exchange& question) {
    const std::optional<Quillet::Runtime::AnyMessage> reply = question.Reply();
    const Reply* const told = reply ? reply->As<Reply>() : nullptr;
    return told && told->resultStatus == 0 ? std::optional(*told) : std::nullopt;
}

/// Apps that differ only in the last number may be let in.
bool IsSameVersion(const VersionCheckMessage& own, const VersionCheckMessage& other) {
    const int parts = Setting("ignore_matching_miner", 0) != 0 ? 2 : 3;
    const auto counting = [parts](const std::string& version) {
        std::size_t end = 0;
        for (int part = 0; part < parts && end != std::string::npos; part++)
            end = version.find('.', part == 0 ? 0 : end + 1);
        return version.substr(0, end);
    };
    return own.assetBundle == other.assetBundle && own.master == other.master &&
           counting(own.binary) == counting(other.binary);
}

}

Ref<OnlineLink> OnlineLink::Open() {
    if (!Instance())
        Instantiate(Template<OnlineLink>{"OnlineLink"}, ClientRequest::Instance()->GetGameObject());
    return dynamic_cast<OnlineLink*>(Instance().Get());
}

Routine OnlineLink::OpenLink() {
    p2pConnection = ConnectionStatus::Connecting;
    connectionEnd =
        connectionTimeOut > 0 ? Clock().UnscaledTime() + connectionTimeOut : std::numeric_limits<double>::infinity();
    const auto isIn = [this](IceLink::State state) { return link && link->GetState() == state; };
    const auto relayQuestion = std::make_shared<Exchange>(API::Connection(), RequestTurnExRequest());
    co_yield relayQuestion;
    const auto relay = ReplyTo<RequestTurnExResponse>(*relayQuestion);
    std::string address; // of the relay, where only IPv6 works
    if (relay && API::Connection().GetSettings().UseV6) {
        const EndPoint& known = relay->turnServer.turnEndpoint;
        const HostQuestion question(HostOf(known, '-') + NetworkConfig::Instance()->V6ApiDomain(), known.port);
        co_yield question;
        address = question.Address();
    }
    if (relay && p2pConnection == ConnectionStatus::Connecting) // else somebody has changed his mind
        link = std::make_unique<IceLink>(relay->turnServer, isControlling,
                                         IceLink::Ways{ways.direct && address.empty(), ways.relay}, address);
    while (isIn(IceLink::State::Gathering))
        co_yield NextFrame;
    if (!isIn(IceLink::State::Gathered))
        co_return;
    const auto sending = std::make_shared<Exchange>(
        API::Connection(), SendPeerInfoRequest{.uid = opponentId, .myPeerInfo = link->LocalInfo()});
    co_yield sending;
    if (!ReplyTo<SendPeerInfoResponse>(*sending)) // he has changed his mind
        co_return;
    while (isIn(IceLink::State::Gathered)) {
        if (const auto info = peerInfos.find(opponentId); info != peerInfos.end())
            link->Connect(info->second);
        else
            co_yield NextFrame;
    }
    while (isIn(IceLink::State::Checking))
        co_yield NextFrame;
    if (!isIn(IceLink::State::Connected))
        co_return;
    connectedType = int(link->ConnectedType());
    p2pConnection = ConnectionStatus::Checking;
}

/// The controlling side measures. Both go on once it is content.
Routine OnlineLink::CheckPing() {
    const double limit = Setting("ping_border", 1000) / 1000.0; // seconds, there and back
    while (IsChecking() && isControlling && checks.pings.size() < PINGS) {
        const auto now = std::bit_cast<std::array<char, sizeof(float)>>(float(Clock().UnscaledTime()));
        Say(LinkMessage::Ping, {now.begin(), now.end()});
        co_yield NextFrame;
    }
    const double sum = std::reduce(checks.pings.begin(), checks.pings.end());
    const bool isFast = sum < limit * double(checks.pings.size()); // never when one of them is no number
    if (isControlling && !isFast) {
        SayFarewell(); // or he would look for the next one long after this client
        co_return EndMatching();
    }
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
    constexpr float SLOW_FRAME = 2; // seconds: then everything stood still
    const bool stoodStill = SinceLastFrame() > SLOW_FRAME;
    if (stoodStill)
        Return(false);
    lastFrame = RealTime();
    if (SceneRoot::Instance()->IsForceTitleBack())
        CancelMatching();
    if (IsConnected())
        DenyGuests();
    std::erase_if(closing, [](const std::unique_ptr<IceLink>& old) {
        old->Poll();
        return old->IsClosed();
    });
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
    HearSigns(watch);
    StayKnown();
    const double seconds = stoodStill ? 0 : Clock().UnscaledDeltaTime();
    if (!watch.KeepsRoute(seconds, HasRoute()))
        ForceDisconnect(ErrorType::InternetReachabilityError, true);
    else if (link->GetState() == IceLink::State::Failed)
        ForceDisconnect(ErrorType::IceLinkError);
    else
        Obey(watch.Pass(seconds));
}

void OnlineLink::SendToPeer(const PeerMessage& message) {
    if (p2pConnection < ConnectionStatus::Checking)
        return;
    watch.Speak();
    const std::string header{char(message.header.targetClass), char(message.header.messageType & 15)};
    link->Send(header + message.body);
}

void OnlineLink::Say(LinkMessage type, std::string body) {
    SendToPeer({{PeerMessageHeader::TargetClass::PeerNetworkManager, std::uint8_t(type)}, std::move(body)});
}

/// Datagrams can be lost, and nobody waits for an answer.
void OnlineLink::SayFarewell() {
    constexpr int REPEATS = 4;
    for (int i = 0; i < REPEATS; i++)
        Say(LinkMessage::Leave);
}

void OnlineLink::Receive(std::string_view datagram) {
    if (datagram.size() < 2 || p2pConnection < ConnectionStatus::Checking)
        return;
    watch.HearOther();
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
    } else if (type == Leave) {
        OnLeft(opponentId);
    } else if (type == Ping && !isControlling) {
        if (IsChecking())
            Say(Ping, body);
    } else if (std::array<char, sizeof(float)> sent{}; type == Ping && body.size() >= sent.size()) {
        std::copy_n(body.begin(), sent.size(), sent.begin());
        if (checks.pings.size() < PINGS)
            checks.pings.push_back(float(Clock().UnscaledTime()) - std::bit_cast<float>(sent));
    } else if (type == PingSucceeded || type == PingSucceededResponse) {
        checks.isPingAccepted = true;
        if (type == PingSucceeded)
            Say(PingSucceededResponse);
    } else if (type == VersionResult && !body.empty()) {
        checks.areWeRight = body.front() != 0;
    } else if (const auto version = PeerWire::Read<VersionCheckMessage>(body); type == Version && version) {
        checks.isOpponentRight = IsSameVersion(OwnVersion(), *version);
        Say(VersionResult, std::string(1, char(*checks.isOpponentRight)));
    } else if (const auto check = PeerWire::Read<SuspendCheckMessage>(body); type == SuspendCheck && check) {
        if (!check->isResponse)
            Say(SuspendCheck, PeerWire::Write(SuspendCheckMessage{true, check->key}));
        else
            watch.HearEcho(check->key);
    }
}

void OnlineLink::Obey(LinkWatch::Answer answer) {
    using enum LinkWatch::Answer;
    if (answer == GoOn)
        return;
    if (answer == Speak)
        return Say(LinkMessage::Response);
    connectionWarning = watch.IsWarning();
    if (answer == Lost)
        return ForceDisconnect(ErrorType::NoneResponseError);
    if (watch.EchoKey() >= 0)
        Say(LinkMessage::SuspendCheck, PeerWire::Write(SuspendCheckMessage{false, watch.EchoKey()}));
    else
        Say(LinkMessage::Check);
    if (answer == AskServerToo)
        AskForSign();
}

double OnlineLink::SinceLastFrame() const {
    return RealTime() - lastFrame;
}

void OnlineLink::OnApplicationPause(bool isPaused) {
    if (!isPaused)
        Return(true);
}

/// Whoever was away for too long has left.
void OnlineLink::Return(bool wasPutAside) {
    const double absence = SinceLastFrame();
    lastFrame = RealTime();
    if (p2pConnection >= ConnectionStatus::Checking && !watch.Return(absence, wasPutAside))
        ForceDisconnect(ErrorType::LongSuspendError, true);
}

/// Whoever was away for too long has lost the other one by that, and not he him.
void OnlineLink::ForceDisconnect(ErrorType error, bool isLocalCause, int syncFlow) {
    PeerNetworkManager::ForceDisconnect(error, isLocalCause || SinceLastFrame() > limits.sleepLimitTime, syncFlow);
}

void OnlineLink::EndMatching() {
    p2pConnection = ConnectionStatus::Disconnected;
    opponentId = 0;
    checks = {};
    watch = LinkWatch(limits);
    connectionWarning = false;
    if (!link)
        return;
    link->Close();
    closing.push_back(std::move(link));
}
