#pragma once

#include "protocol/api/Message.hpp"
#include "protocol/api/Users.hpp"

namespace Zephyk::Api {

// The session with the agent server, and what two clients exchange through it to find each other.

/// Where a candidate's address comes from: the device itself, what a server or the peer saw, or a relay server.
enum class CandidateType : std::int32_t { Host, Srflx, Prflx, Relay, Srflx2 };

/// An address at which a client may be reached. A `relAddress` with port 0 means none.
struct Candidate {
    std::int32_t candidateId = 0, priority = 0;
    EndPoint connectionAddress;
    CandidateType candType{};
    EndPoint relAddress;
    FIELDS(candidateId, priority, connectionAddress, candType, relAddress)
};

/// What one client tells the other so that they can connect.
struct PeerInfo {
    std::array<std::uint8_t, 4> iceUflag{};
    Secret<std::array<std::uint8_t, 22>> icePwd;
    std::vector<Candidate> candidates;
    std::int32_t secondPort = 0;
    FIELDS(iceUflag, icePwd, candidates, secondPort)
};

struct PeerInfoEx {
    std::array<std::uint8_t, 4> iceUflag{};
    Secret<std::array<std::uint8_t, 22>> icePwd;
    std::vector<Candidate> candidates;
    std::int32_t secondPortDistance = 0;
    FIELDS(iceUflag, icePwd, candidates, secondPortDistance)
};

/// A relay server, and how to log in there.
struct TurnSrvInfo {
    EndPoint turnEndpoint;
    String32 username, realm;
    Secret<String32> password;
    FIELDS(turnEndpoint, username, realm, password)
};

struct HelloRequest : Request<0x0001> {
    Secret<std::array<std::uint8_t, 16>> guid;
    FIELDS(guid)
};

struct HelloResponse : Response<0x0001> {
    std::int64_t uid = 0;
    FIELDS(uid)
};

struct HelloErrorResponse : ErrorResponse<0x0001> {};

struct RequestMatchingRequest : Request<0x0002> {
    std::int32_t roomId = 0;
    FIELDS(roomId)
};

/// Comes unasked, when an opponent is found.
struct RequestMatchingResultResponse : Response<0x0003> {
    std::int64_t uid = 0;
    std::uint8_t controlling = 0;
    FIELDS(uid, controlling)
};

struct RequestTurnRequest : Request<0x0004> {};

struct RequestTurnResponse : Response<0x0004> {
    TurnSrvInfo turnServer;
    FIELDS(turnServer)
};

struct RequestTurnErrorResponse : ErrorResponse<0x0004> {};

struct SendPeerInfoRequest : Request<0x0005> {
    std::int64_t uid = 0;
    PeerInfo myPeerInfo;
    FIELDS(uid, myPeerInfo)
};

struct SendPeerInfoResponse : Response<0x0005> {};

/// Comes unasked.
struct RecvPeerInfoResponse : Response<0x0006> {
    std::int64_t from = 0;
    PeerInfo opponentPeerInfo;
    FIELDS(from, opponentPeerInfo)
};

struct SendMessageRequest : Request<0x0007> {
    std::int64_t uid = 0, message = 0;
    FIELDS(uid, message)
};

/// Comes unasked.
struct RecvMessageResponse : Response<0x0008> {
    std::int64_t from = 0, message = 0;
    FIELDS(from, message)
};

struct CancelMatchingRequest : Request<0x0009> {};
struct CancelMatchingResponse : Response<0x0009> {
    static constexpr std::uint16_t CANCELED = RequestMatchingResultResponse::CmdId;
};

struct RequestTurnExRequest : Request<0x0014> {};

struct RequestTurnExResponse : Response<0x0014> {
    TurnSrvInfo turnServer, secondStun;
    FIELDS(turnServer, secondStun)
};

struct RequestTurnExErrorResponse : ErrorResponse<0x0014> {};

struct SendPeerInfoExRequest : Request<0x0015> {
    std::int64_t uid = 0;
    PeerInfoEx myPeerInfo;
    FIELDS(uid, myPeerInfo)
};

struct SendPeerInfoExResponse : Response<0x0015> {};

/// Comes unasked.
struct RecvPeerInfoExResponse : Response<0x0016> {
    std::int64_t from = 0;
    PeerInfoEx opponentPeerInfo;
    FIELDS(from, opponentPeerInfo)
};

struct CheckAliveRequest : Request<0x0090> {};
struct CheckAliveResponse : Response<0x0090> {};

using PeerMessages =
    MessageList<HelloRequest, HelloResponse, HelloErrorResponse, RequestMatchingRequest, RequestMatchingResultResponse,
                RequestTurnRequest, RequestTurnResponse, RequestTurnErrorResponse, SendPeerInfoRequest,
                SendPeerInfoResponse, RecvPeerInfoResponse, SendMessageRequest, RecvMessageResponse,
                CancelMatchingRequest, CancelMatchingResponse, RequestTurnExRequest, RequestTurnExResponse,
                RequestTurnExErrorResponse, SendPeerInfoExRequest, SendPeerInfoExResponse, RecvPeerInfoExResponse,
                CheckAliveRequest, CheckAliveResponse>;
void AddPeerMessages(MessageTable& table);

}
