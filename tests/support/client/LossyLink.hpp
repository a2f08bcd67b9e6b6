#pragma once

#include "battle/peer/PeerNetworkManager.hpp"

#include <random>

/// What the links of tests send in one frame: messages of any length, one after the other.
namespace PeerPacket {

void Add(std::string& packet, const PeerMessage& message);
/// Off the front of what has come.
PeerMessage Take(std::string_view& packet);

}

/// The link to the other player's client, which runs in another process. Both go on frame by frame together, but what
/// they tell each other comes late, twice, out of order or not at all.
class LossyLink : public PeerNetworkManager {
public:
    FIELDS()

    /// Both processes have an end of the same pair of sockets. A silent one loses everything.
    void Open(int newSocket, unsigned seed, bool isSilent);

    /// Once a frame. False when both battles are over.
    bool Exchange(bool hasEnded);
    /// Says something for which it waits as long as it takes.
    std::string Compare(const std::string& own) const;

    bool IsConnected() const override { return isUp; }
    void SendToPeer(const PeerMessage& message) override;
    void ForceDisconnect(ErrorType error, bool isLocalCause, int syncFlow) override;
    void EndMatching() override { isUp = false; }

    int errors = 0; // the battle gave up the link

private:
    struct Datagram {
        int frame; // in which it arrives
        PeerMessage message;
    };

    void Receive(std::string_view bytes);

    int socket = -1, frame = 0;
    bool isUp = true, isSilent = false;
    std::minstd_rand random;
    std::string toSend;
    std::vector<Datagram> onTheWay;
};
