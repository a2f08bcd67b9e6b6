#pragma once

#include "battle/peer/LinkWatch.hpp"
#include "battle/peer/PeerMessages.hpp"
#include "engine/core/SingletonComponent.hpp"

/// The link to the other player's client. Datagrams can be late, lost, doubled or out of order. When it is lost, one
/// listener hears of it, once.
class PeerNetworkManager : public SingletonComponent<PeerNetworkManager> {
public:
    /// The numbers are a part of the code that the player sees.
    enum class ErrorType {
        None,
        IceLinkError,
        ConnectionError, // it was down before somebody needed it
        InternetReachabilityError,
        LongSuspendError,
        NoneResponseError,
        MatchingManagerError,
        SequenceManagerError,
        BattleFlowError,
        FriendMatchingError
    };
    using Handler = CallbackOf<const PeerMessage&>;
    /// With the error, whether this device is to blame, and the phase of the battle or -1.
    using OnP2PDisconnected = CallbackOf<ErrorType, bool, int>;

    virtual bool IsConnected() const = 0;
    virtual void SendToPeer(const PeerMessage& message) = 0;
    /// Leaves the other client.
    virtual void EndMatching() = 0;
    /// The same for good, and tells him so.
    virtual void CancelMatching();

    void SetOnP2PDisconnected(OnP2PDisconnected handler) { onP2PDisconnected = std::move(handler); }
    /// Between two screens nobody listens. The next one finds the link down, and asks who was to blame.
    void SetDafaultP2PDisconnected();
    bool DefaultLocalCause() const { return defaultLocalCause; }
    /// The link is down, and who is to blame isn't known yet. The listener will hear of it.
    bool IsAskingServer() const { return question && question->KeepWaiting(); }

    /// Somebody has given up the other client. Who is to blame shows when the server is asked for a sign of life.
    virtual void ForceDisconnect(ErrorType error, bool isLocalCause = false, int syncFlow = -1);

    bool connectionWarning = false; // the other client is silent for longer than it should be
    int connectedType = 0;          // over which kind of way they reach each other

    void AddReceiver(Handler handler) {
        std::erase_if(receivers, [](const Handler& old) { return old.IsOrphaned(); });
        receivers.push_back(std::move(handler));
    }

protected:
    /// On the main thread.
    void OnReceivedMessage(const PeerMessage& message) const {
        for (const Handler& handler : std::vector(receivers))
            handler(message);
    }

    void Tell(ErrorType error, bool isLocalCause, int syncFlow);

    // The server's signs of life
    static void AskForSign();
    void HearSigns(LinkWatch& listener);
    /// Logs in again where the server has closed the connection.
    void StayKnown();
    static bool HasRoute();

    LinkWatch watch; // of this link

private:
    Routine CheckServerConnection(ErrorType error, int syncFlow, LinkWatch lost);

    std::vector<Handler> receivers;
    OnP2PDisconnected onP2PDisconnected;
    bool defaultLocalCause = false;
    RoutineHandle question; // to the server, for a sign of life
    int serverSigns = 0;    // that were heard
    double nextLogin = 0;
};
