#include "protocol/messages/online/MatchMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;

namespace {

template <class Push>
using OnPush = ApiCalls::OnPush<Push>;

Pushes& FromServer() {
    return ClientRequest::Instance()->GetPushes();
}

/// Who has a token hears of the friends that use it.
template <class Reply>
OnSucceeded<Reply> ListenToFriends(OnSucceeded<Reply> onSucceeded, OnPush<FriendMatchRequestResponse> onRequest,
                                   OnPush<FrinedMatchCanceledResponse> onCanceled) {
    return SaveFirst(
        [=](const Reply&) {
            FromServer().Listen(onRequest);
            FromServer().Listen(onCanceled);
        },
        std::move(onSucceeded));
}

/// Who has an opponent hears how to reach him. That can come before the reply has been looked at.
template <class Reply>
OnSucceeded<Reply> ListenToPeer(OnSucceeded<Reply> onSucceeded, OnPush<RecvPeerInfoResponse> onRecvPeerInfo) {
    FromServer().Listen(onRecvPeerInfo);
    return onSucceeded;
}

/// The server is told at once, while the request that this cancels still waits.
template <class Search, class Request, class Reply>
ICommand Cancel(OnSucceeded<Reply> onSucceeded) {
    FromServer().Ask(Request(), std::move(onSucceeded));
    ClientRequest::Instance()->AbortRequest<Search>();
    const auto done = std::make_shared<Command>();
    done->End();
    return done;
}

}

ICommand ApiCalls::CreateFriendMatchToken(OnSucceeded<CreateFriendMatchTokenResponse> onSucceeded,
                                          OnFailure<CreateFriendMatchTokenResponse> onFailure,
                                          OnPush<FriendMatchRequestResponse> onFriendMatchRequest,
                                          OnPush<FrinedMatchCanceledResponse> onFriendMatchCanceled) {
    return ApiCall<CreateFriendMatchTokenRequest, CreateFriendMatchTokenResponse>()(
        ListenToFriends(std::move(onSucceeded), std::move(onFriendMatchRequest), std::move(onFriendMatchCanceled)),
        std::move(onFailure));
}

ICommand ApiCalls::GetCurrentFriendMatchToken(OnSucceeded<GetCurrentFriendMatchTokenResponse> onSucceeded,
                                              OnFailure<GetCurrentFriendMatchTokenResponse> onFailure,
                                              OnPush<FriendMatchRequestResponse> onFriendMatchRequest,
                                              OnPush<FrinedMatchCanceledResponse> onFriendMatchCanceled) {
    return ApiCall<GetCurrentFriendMatchTokenRequest, GetCurrentFriendMatchTokenResponse>()(
        ListenToFriends(std::move(onSucceeded), std::move(onFriendMatchRequest), std::move(onFriendMatchCanceled)),
        std::move(onFailure));
}

ICommand ApiCalls::RequestFriendMatch(const RequestFriendMatchRequest& request,
                                      OnSucceeded<RequestFriendMatchResponse> onSucceeded,
                                      OnFailure<RequestFriendMatchResponse> onFailure,
                                      OnPush<RecvPeerInfoResponse> onRecvPeerInfo) {
    return ApiCall<RequestFriendMatchRequest, RequestFriendMatchResponse, UNSEEN>()(
        request, ListenToPeer(std::move(onSucceeded), std::move(onRecvPeerInfo)), std::move(onFailure));
}

ICommand ApiCalls::AcceptFriendMatch(const AcceptFriendMatchRequest& request,
                                     OnSucceeded<AcceptFriendMatchResponse> onSucceeded,
                                     OnFailure<AcceptFriendMatchResponse> onFailure,
                                     OnPush<RecvPeerInfoResponse> onRecvPeerInfo) {
    return ApiCall<AcceptFriendMatchRequest, AcceptFriendMatchResponse>()(
        request, ListenToPeer(std::move(onSucceeded), std::move(onRecvPeerInfo)), std::move(onFailure));
}

ICommand ApiCalls::RequestRankMatch(const RequestRankMatchRequest& request,
                                    OnSucceeded<RequestRankMatchResponse> onSucceeded,
                                    OnFailure<RequestRankMatchResponse> onFailure,
                                    OnPush<RecvPeerInfoResponse> onRecvPeerInfo) {
    return ApiCall<RequestRankMatchRequest, RequestRankMatchResponse, UNSEEN>()(
        request, ListenToPeer(std::move(onSucceeded), std::move(onRecvPeerInfo)), std::move(onFailure));
}

ICommand ApiCalls::RequestMatching(const RequestMatchingRequest& request,
                                   OnSucceeded<RequestMatchingResultResponse> onSucceeded,
                                   OnFailure<RequestMatchingResultResponse> onFailure,
                                   OnPush<RecvPeerInfoResponse> onRecvPeerInfo) {
    return ApiCall<RequestMatchingRequest, RequestMatchingResultResponse, UNSEEN>()(
        request, ListenToPeer(std::move(onSucceeded), std::move(onRecvPeerInfo)), std::move(onFailure));
}

ICommand ApiCalls::CancelFriendMatch(OnSucceeded<CancelFriendMatchResponse> onSucceeded) {
    return Cancel<RequestFriendMatchResponse, CancelFriendMatchRequest>(std::move(onSucceeded));
}

ICommand ApiCalls::CancelRankMatch(OnSucceeded<CancelRankMatchResponse> onSucceeded) {
    return Cancel<RequestRankMatchResponse, CancelRankMatchRequest>(std::move(onSucceeded));
}

ICommand ApiCalls::CancelMatching(OnSucceeded<CancelMatchingResponse> onSucceeded) {
    return Cancel<RequestMatchingResultResponse, CancelMatchingRequest>(std::move(onSucceeded));
}

void ApiCalls::DenyFriendMatch(const DenyFriendMatchRequest& request) {
    FromServer().Ask(request, OnSucceeded<DenyFriendMatchResponse>());
}

void AddMatchSteps(SaveSteps& steps) {
    steps.On([](UserData&, const InvalidateFriendMatchTokenResponse&) {
        FromServer().Listen(OnPush<FriendMatchRequestResponse>());
        FromServer().Listen(OnPush<FrinedMatchCanceledResponse>());
    });
}
