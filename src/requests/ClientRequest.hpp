#pragma once

#include "protocol/messages/growth/PartyMessages.hpp"
#include "shell/framework/SingletonComponent.hpp"

#include <vector>

/// Speaks to the servers, one request at a time. Without a connection every request is answered at once with success.
class ClientRequest : public SingletonComponent<ClientRequest> {
public:
    using UpdateMainPartyResponse = Zephyk::Api::UpdateMainPartyResponse;

    bool ServerConnection() const { return false; }

    /// Ends when the answer has come and its callback has run.
    Routine UpdateMainParty(Zephyk::Api::UpdateMainPartyRequest request,
                            CallbackOf<const UpdateMainPartyResponse&> onSucceeded = {});

    const std::vector<std::uint16_t>& SentCommands() const { return sentCommands; }

private:
    std::vector<std::uint16_t> sentCommands;
};
