#include "protocol/tls/TlsClientAdapter.hpp"

#include "protocol/actors/Logger.hpp"
#include "protocol/runtime/Matcher.hpp"

#include <stdexcept>

namespace Quillet::Runtime::IO {

void TlsClientAdapter::Tell(ActorPtr, std::any message) {
    std::vector<std::any> reports;
    {
        const std::lock_guard lock(mutex);
        Match(message)
            .Case<SocketMessage>([&](SocketMessage report) { OnReport(report, reports); })
            .Case<ByteString>([&](const ByteString& records) { OnRecords(records, reports); })
            .Case<ForwardedBytes>([this](const ForwardedBytes& plain) { Send(plain.Bytes); });
    }
    for (std::any& report : reports)
        handler->Tell(nullptr, std::move(report)); // without the lock: it may send something in return
}

void TlsClientAdapter::OnReport(SocketMessage report, std::vector<std::any>& reports) {
    if (report == SocketMessage::Connected) {
        session.emplace(
            [this](const std::vector<Certificate>& chain) { return validator->Validate(chain, serverNames); });
        Flush();
        return;
    }
    if (report == SocketMessage::Disconnected)
        session.reset();
    reports.emplace_back(report);
}

void TlsClientAdapter::OnRecords(const ByteString& records, std::vector<std::any>& reports) {
    if (!session)
        return;
    const bool wasComplete = session->IsHandshakeComplete();
    Bytes plain = session->Receive(records.ToArray());
    if (!wasComplete && session->IsHandshakeComplete()) {
        Logger::Info("TLS Handshake Complete");
        TellSocket(SocketMessage::Connected);
        reports.emplace_back(SocketMessage::Connected);
    }
    if (!plain.empty())
        reports.emplace_back(ByteString(std::move(plain)));
    Flush();
    if (session->IsOver())
        TellSocket(SocketMessage::Disconnected);
}

void TlsClientAdapter::Send(const ByteString& plain) {
    if (!session || !session->IsHandshakeComplete())
        throw std::runtime_error("Application data cannot be sent until the handshake is complete!");
    session->Send(plain.ToArray());
    Flush();
}

void TlsClientAdapter::Flush() {
    Bytes output = session->TakeOutput();
    if (!output.empty())
        TellSocket(ByteString(std::move(output)));
}

void TlsClientAdapter::TellSocket(std::any message) {
    if (const ActorPtr current = socket.lock())
        current->Tell(shared_from_this(), std::move(message));
}

}
