#include "battle/peer/PeerNetworkManager.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/device/Device.hpp"
#include "protocol/api/API.hpp"
#include "protocol/login/LoginAPI.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"

using namespace Zephyk::Api;
using Zephyk::Login::Api::LoginAPI;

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
    if (isLocalCause)
        Tell(error, true, syncFlow);
    else if (!IsAskingServer())
        question = StartCoroutine(CheckServerConnection(error, syncFlow, watch));
    EndMatching();
}

Routine PeerNetworkManager::CheckServerConnection(ErrorType error, int syncFlow, LinkWatch lost) {
    HearSigns(lost);
    lost.GiveUp();
    AskForSign();
    const auto isOpen = [&lost](double seconds) {
        return lost.KeepsRoute(seconds, HasRoute()) &&
               !lost.Judge(seconds, API::State() == API::SocketState::Connected);
    };
    for (double passed = 0; isOpen(passed); passed = Clock().UnscaledDeltaTime()) { // this frame's had passed before
        co_yield NextFrame;
        StayKnown();
        HearSigns(lost);
    }
    question.reset(); // whoever listens now means another link
    Tell(error, lost.WhoLeft() == LinkWatch::Leaver::This, syncFlow);
}

void PeerNetworkManager::AskForSign() {
    API::Connection().Send(GetVersionRequest(), [](const Quillet::Runtime::AnyMessage&) {});
}

void PeerNetworkManager::HearSigns(LinkWatch& listener) {
    const int signs = API::Connection().Signs() + LoginAPI::Connection().Signs();
    for (; serverSigns != signs; serverSigns++)
        listener.HearServer();
}

void PeerNetworkManager::StayKnown() {
    constexpr double INTERVAL = 2; // seconds
    const Ref<ClientRequest> server = ClientRequest::Instance();
    const double now = Clock().UnscaledTime();
    if (now < nextLogin || server->ServerConnection() != ClientRequest::ConnectionStatus::Disconnected)
        return;
    nextLogin = now + INTERVAL;
    server->Hello({}, {.DisplayLoadingIcon = false, .IsSilent = true});
}

bool PeerNetworkManager::HasRoute() {
    return Application::Current().GetDevice().isNetworkReachable;
}
