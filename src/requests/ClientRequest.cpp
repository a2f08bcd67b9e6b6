#include "requests/ClientRequest.hpp"

#include "protocol/api/API.hpp"

void ClientRequest::Disconnect() {
    Zephyk::Api::API::Disconnect();
}

Routine ClientRequest::Hello(CallbackOf<const Zephyk::Api::HelloResponse&> onSucceeded) {
    sentCommands.push_back(Zephyk::Api::HelloRequest::CmdId);
    co_yield NextFrame;
    onSucceeded({});
}

Routine ClientRequest::UpdateMainParty(Zephyk::Api::UpdateMainPartyRequest request,
                                       CallbackOf<const UpdateMainPartyResponse&> onSucceeded) {
    sentCommands.push_back(request.CmdId);
    co_yield NextFrame;
    onSucceeded({});
}
