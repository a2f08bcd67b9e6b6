#include "requests/ClientRequest.hpp"

Routine ClientRequest::UpdateMainParty(Zephyk::Api::UpdateMainPartyRequest request,
                                       CallbackOf<const UpdateMainPartyResponse&> onSucceeded) {
    sentCommands.push_back(request.CmdId);
    co_yield NextFrame;
    onSucceeded({});
}
