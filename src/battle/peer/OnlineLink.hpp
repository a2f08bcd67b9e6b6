#pragma once

#include "battle/peer/LinkMessages.hpp"
#include "battle/peer/PeerNetworkManager.hpp"
#include "protocol/peer/IceLink.hpp"

/// Finds an opponent through the server, opens a way to him, and watches it until the battle is over.
class OnlineLink : public PeerNetworkManager {
public:
    enum class ConnectionStatus { Disconnected, Searching, Connecting, Checking, Connected };
    enum class MatchingType { Rating, Casual, FriendHost, FriendGuest, BattleCheck };

    IceLink::Ways ways;
    float connectionTimeOut = 15;                           // seconds, from an opponent to a link that works
    float noneResponseLimitTime = 2;                        // of silence, before this client asks
    int noneResponseLimitCount = 4;                         // so often, and nobody is there any more
    float suspendLimitTime = 5, suspendLimitTotalTime = 20; // of an app that was put aside
    FIELDS(connectionTimeOut, noneResponseLimitTime, noneResponseLimitCount, suspendLimitTime, suspendLimitTotalTime)

    /// Made when somebody looks for an opponent for the first time.
    static Ref<OnlineLink> Open();

    /// Looks for somebody in the same room. Without a link at its end, there is nobody.
    Routine ProcRequestMatching(MatchingType type, int roomId);
    ConnectionStatus P2PConnection() const { return p2pConnection; }
    std::int64_t OpponentId() const { return opponentId; }

    bool IsConnected() const override { return p2pConnection == ConnectionStatus::Connected; }
    void SendToPeer(const PeerMessage& message) override;
    void EndMatching() override;

    void Update() override;
    void OnApplicationPause(bool isPaused) override;

private:
    struct Checks {
        std::vector<double> pings; // seconds
        bool isPingAccepted = false;
        std::optional<bool> isOpponentRight, areWeRight; // the versions
        float silence = 0;
        int questions = 0; // since the other client was heard last
        double suspendBegin = 0, suspendTotal = 0;
        std::int32_t suspendKey = -1; // of the question that it hasn't answered yet
    };

    Routine FindOpponent(int roomId);
    Routine OpenLink();
    Routine CheckPing();
    Routine CheckVersion();

    bool IsChecking() const { return p2pConnection == ConnectionStatus::Checking; }
    void Receive(std::string_view datagram);
    void OnLinkMessage(LinkMessage type, const std::string& body);
    void Say(LinkMessage type, std::string body = {});
    void CheckSilence();

    ConnectionStatus p2pConnection = ConnectionStatus::Disconnected;
    std::int64_t opponentId = 0;
    bool isControlling = false;
    double connectionEnd = 0; // of the time to open the link
    std::optional<Zephyk::Api::RecvPeerInfoResponse> opponentInfo;
    std::unique_ptr<IceLink> link, closing;
    Checks checks;
};
