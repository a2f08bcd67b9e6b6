#pragma once

#include "battle/peer/LinkMessages.hpp"
#include "battle/peer/PeerNetworkManager.hpp"
#include "protocol/peer/IceLink.hpp"
#include "requests/Command.hpp"
#include "rules/battle/BattleSetting.hpp"

#include <deque>
#include <map>

/// Finds an opponent through the server, opens a way to him, and watches it for as long as both want to fight:
///
///     const Ref<OnlineLink> link = OnlineLink::Open();
///     AnswerOf<OnlineLink::Opponent> found;
///     co_yield link->RequestMatching(OnlineLink::MatchingType::Rating, found.Hand());
///     if (found && found->IsThere())
///         ...
///
/// There is one search at a time. It ends with an opponent or with the reason why there is none, and without a word
/// when it is cancelled. Whoever stops the routine that waits for it cancels it, too. P2PConnection() tells meanwhile
/// how far it is. The link stays until EndMatching(), so that friends can fight again over the same one.
class OnlineLink : public PeerNetworkManager {
public:
    enum class ConnectionStatus { Disconnected, Searching, Connecting, Checking, Connected };
    enum class MatchingType { Rating, Casual, FriendHost, FriendGuest, BattleCheck };

    struct Opponent {
        static constexpr std::int64_t GHOST = -1;

        std::int64_t id = 0;       // 0: nobody; GHOST: the computer plays in his place
        std::int16_t status = 0;   // with which the server has refused
        bool isForceGhost = false; // nobody was looked for, since the player has lost so often

        bool IsThere() const { return id != 0; }
    };
    using Found = CallbackOf<const Opponent&>;

    IceLink::Ways ways;
    float matchingDelay = 1.5f, ghostDelay = 1.5f; // seconds, so that there is something to see
    int retryCount = 2;                            // after so many failures a ghost comes
    float connectionTimeOut = 15; // seconds, from an opponent to a link that works; below, or 0: as long as it takes
    LinkWatch::Limits limits;
    // Players meet in the same room
    std::int32_t fixedRoomId = -1; // for all but friends; below 0: by their ranks
    std::int32_t battleCheckRoomId = 15;
    FIELDS(matchingDelay, ghostDelay, retryCount, connectionTimeOut, limits, fixedRoomId, battleCheckRoomId)

    /// Made when somebody looks for an opponent for the first time.
    static Ref<OnlineLink> Open();

    /// Anybody of the same strength, or a ghost when nobody comes. A battle check finds its like, or nobody.
    Routine RequestMatching(MatchingType type, Found found);
    /// The friend who has given this token away.
    Routine RequestMatching(std::string token, Found found);
    /// Whoever comes with the player's own token. Those who come later are sent away.
    Routine WaitForFriend(Found found);
    /// Also ends a link that stands already.
    void CancelMatching() override;

    std::int32_t roomStageId = StageSetting::STATGE_RANDOM_ID; // where the host fights, for as long as his room is open

    /// The player's own token, of a new room or of the one that he has. Empty when the server refuses.
    Routine CreateFriendToken(CallbackOf<const std::string&> created);
    ICommand DeliverFriendMatchToken(const std::vector<std::int64_t>& uids) const;
    /// Nobody gets in any more.
    ICommand InvalidateFriendToken();

    ConnectionStatus P2PConnection() const { return p2pConnection; }
    std::int64_t OpponentId() const { return opponentId; }
    /// Friends go on to their next battle: each has its own limits.
    void BeginAnew() { watch.BeginAnew(); }
    /// The last one, when he went by himself and said so; else 0.
    std::int64_t WhoLeft() const { return leaver; }

    bool IsConnected() const override { return p2pConnection == ConnectionStatus::Connected; }
    void SendToPeer(const PeerMessage& message) override;
    void EndMatching() override;
    void ForceDisconnect(ErrorType error, bool isLocalCause = false, int syncFlow = -1) override;

    void Update() override;
    void OnApplicationPause(bool isPaused) override;
    /// Whoever closes the app says so: else the other player would wait for him.
    void OnDestroy() override { CancelMatching(); }

private:
    /// Of a new link.
    struct Checks {
        std::vector<double> pings; // seconds
        bool isPingAccepted = false;
        std::optional<bool> isOpponentRight, areWeRight; // the versions
    };

    /// One try.
    struct Wanted {
        MatchingType type;
        int roomId = 0;
        std::string token{};    // of the host
        std::int64_t guest = 0; // who has asked

        bool IsFriend() const { return type == MatchingType::FriendHost || type == MatchingType::FriendGuest; }
    };
    int RoomFor(MatchingType type) const;
    Routine Run(Routine search);
    Routine FindAnybody(MatchingType type, Found found);
    Routine FindHost(std::string token, Found found);
    Routine FindGuest(Found found);
    Routine Try(Wanted wanted);
    ICommand AskServer(const Wanted& wanted);
    void GiveUp(const Wanted& wanted);
    void OnGuest(std::int64_t uid);
    void OnCanceled(std::int64_t uid);
    void OnLeft(std::int64_t uid);
    void DenyGuests();

    Routine OpenLink();
    Routine CheckPing();
    Routine CheckVersion();

    bool IsChecking() const { return p2pConnection == ConnectionStatus::Checking; }
    void Receive(std::string_view datagram);
    void OnLinkMessage(LinkMessage type, const std::string& body);
    void Say(LinkMessage type, std::string body = {});
    void SayFarewell();
    void Obey(LinkWatch::Answer answer);
    void Return(bool wasPutAside);
    double SinceLastFrame() const;

    ConnectionStatus p2pConnection = ConnectionStatus::Disconnected;
    std::int64_t opponentId = 0, leaver = 0;
    std::int16_t refusal = 0;
    int tryNumber = 0;
    bool isControlling = false;
    RoutineHandle matching;                                  // the search
    std::deque<std::int64_t> guests;                         // who have come with the player's token
    std::int64_t guest = 0;                                  // the one that is being let in; 0 when he has gone again
    double connectionEnd = 0;                                // of the time to open the link
    double lastFrame = 0;                                    // in the device's uptime
    std::map<std::int64_t, Zephyk::Api::PeerInfo> peerInfos; // by their senders: one who was given up may still write
    std::unique_ptr<IceLink> link;
    std::vector<std::unique_ptr<IceLink>> closing;
    Checks checks;
};
