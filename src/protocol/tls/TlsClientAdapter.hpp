#pragma once

#include "protocol/net/SocketActor.hpp"
#include "protocol/tls/TlsSession.hpp"

#include <mutex>
#include <optional>

namespace Quillet::Runtime::IO {

/// Puts a TLS session between a TCP actor and its handler, who hears of the connection once the session stands. Works
/// on the threads of its tellers, one at a time.
class TlsClientAdapter : public ISocketDelegate, public std::enable_shared_from_this<TlsClientAdapter> {
public:
    /// The certificate of the server must be made out to one of the names or addresses.
    TlsClientAdapter(std::shared_ptr<CertificateValidator> validator, std::vector<std::string> serverNames)
        : validator(std::move(validator)), serverNames(std::move(serverNames)) {}

    void SetHandler(ActorPtr newHandler) override { handler = std::move(newHandler); }
    void SetSocket(std::weak_ptr<ActorRef> newSocket) override { socket = std::move(newSocket); }

    using ActorRef::Tell;
    void Tell(ActorPtr sender, std::any message) override;

private:
    // What the handler has to be told is added to the reports.
    void OnReport(SocketMessage report, std::vector<std::any>& reports);
    void OnRecords(const ByteString& records, std::vector<std::any>& reports);
    void Send(const ByteString& plain);
    void Flush();
    void TellSocket(std::any message);

    const std::shared_ptr<CertificateValidator> validator;
    const std::vector<std::string> serverNames;
    ActorPtr handler;
    std::weak_ptr<ActorRef> socket;

    std::mutex mutex;
    std::optional<TlsSession> session; // while the socket is connected
};

}
