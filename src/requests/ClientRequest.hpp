#pragma once

#include "protocol/messages/growth/PartyMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "shell/framework/SingletonComponent.hpp"

#include <vector>

/// Speaks to the servers, one request at a time. Without a connection every request is answered at once with success.
class ClientRequest : public SingletonComponent<ClientRequest> {
public:
    using UpdateMainPartyResponse = Zephyk::Api::UpdateMainPartyResponse;

    bool ServerConnection() const { return false; }

    /// Ends the connection to the agent server, when there is one.
    void Disconnect();

    // Each ends when the answer has come and its callback has run.

    /// Makes sure that the player is logged in.
    Routine Hello(CallbackOf<const Zephyk::Api::HelloResponse&> onSucceeded = {});
    Routine UpdateMainParty(Zephyk::Api::UpdateMainPartyRequest request,
                            CallbackOf<const UpdateMainPartyResponse&> onSucceeded = {});

    const std::vector<std::uint16_t>& SentCommands() const { return sentCommands; }

private:
    std::vector<std::uint16_t> sentCommands;
};
