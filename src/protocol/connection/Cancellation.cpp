#include "protocol/connection/Cancellation.hpp"

#include "protocol/messages/online/MatchMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"

using namespace Zephyk::Api;

std::uint16_t Quillet::Runtime::ServerCommon::CanceledBy(std::uint16_t command) {
    switch (command) {
    case CancelRankMatchRequest::CmdId:
        return RequestRankMatchResponse::CmdId;
    case CancelFriendMatchRequest::CmdId:
        return RequestFriendMatchResponse::CmdId;
    case CancelMatchingRequest::CmdId:
        return RequestMatchingResultResponse::CmdId;
    default:
        return 0;
    }
}
