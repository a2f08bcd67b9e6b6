#include "battle/peer/PeerNetworkManager.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/device/Device.hpp"
#include "protocol/api/API.hpp"
#include "protocol/messages/account/SettingMessages.hpp"

using namespace Zephyk::Api;

void PeerNetworkManager::SetDafaultP2PDisconnected() {
    defaultLocalCause = false;
    SetOnP2PDisconnected(Bound(this, [this](ErrorType, bool isLocalCause, int) { defaultLocalCause = isLocalCause; }));
}

/// A listener that has heard of it isn't told again, whatever else breaks.
void PeerNetworkManager::Tell(ErrorType error, bool isLocalCause, int syncFlow) {
    std::exchange(onP2PDisconnected, {})(error, isLocalCause, syncFlow);
}

void PeerNetworkManager::CancelMatching() {
    StopCoroutine(question); // whoever listens to the next link doesn't mean this one
    EndMatching();
}

void PeerNetworkManager::ForceDisconnect(ErrorType error, bool isLocalCause, int syncFlow) {
    if (isLocalCause || API::State() != Quillet::Runtime::ServerCommon::SocketState::Connected)
        Tell(error, true, syncFlow);
    else if (!IsAskingServer())
        question = StartCoroutine(CheckServerConnection(error, syncFlow, OpenQuestion()));
    EndMatching();
}

/// Whoever the server still answers has stayed, and the other one has left. But if it was silent, too, and then answers
/// all questions at once, it was this device that had lost its network and has it back: a slow server takes its time
/// for each of them.
Routine PeerNetworkManager::CheckServerConnection(ErrorType error, int syncFlow, std::shared_ptr<Exchange> earlier) {
    constexpr double AT_ONCE = 1; // seconds
    const auto hello = std::make_shared<Exchange>(API::Connection(), GetVersionRequest());
    if (earlier)
        co_yield earlier;
    const double firstAnswer = Clock().UnscaledTime();
    co_yield hello;
    const bool wasCutOff = earlier && Clock().UnscaledTime() - firstAnswer < AT_ONCE;
    question.reset(); // whoever listens now means another link
    Tell(error, !hello->Reply() || wasCutOff, syncFlow);
}

void PeerNetworkManager::Update() {
    if (IsConnected() && !Application::Current().GetDevice().isNetworkReachable)
        ForceDisconnect(ErrorType::InternetReachabilityError, true);
}
