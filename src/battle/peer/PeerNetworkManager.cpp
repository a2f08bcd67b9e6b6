#include "battle/peer/PeerNetworkManager.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "protocol/api/API.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/Exchange.hpp"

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
        question = StartCoroutine(CheckServerConnection(error, syncFlow));
    EndMatching();
}

Routine PeerNetworkManager::CheckServerConnection(ErrorType error, int syncFlow) {
    const auto hello = std::make_shared<Exchange>(API::Connection(), GetVersionRequest());
    co_yield hello;
    question.reset(); // whoever listens now means another link
    Tell(error, !hello->Reply(), syncFlow);
}

void PeerNetworkManager::Update() {
    if (IsConnected() && !Application::Current().GetDevice().isNetworkReachable)
        ForceDisconnect(ErrorType::InternetReachabilityError, true);
}
