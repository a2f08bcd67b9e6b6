#include "support/client/LossyLink.hpp"

#include <sys/socket.h>

#include <algorithm>
#include <array>

namespace {

/// Empty when the other process has gone.
std::string ReadPacket(int socket) {
    static std::array<char, 1 << 16> buffer;
    const ssize_t size = recv(socket, buffer.data(), buffer.size(), 0);
    return {buffer.data(), std::size_t(std::max<ssize_t>(size, 0))};
}

}

void LossyLink::Open(int newSocket, unsigned seed, bool newIsSilent) {
    socket = newSocket;
    random.seed(seed);
    isSilent = newIsSilent;
}

/// One byte each for the length, the target and the type, then the body.
void LossyLink::SendToPeer(const PeerMessage& message) {
    toSend += {char(message.body.size()), char(message.header.targetClass), char(message.header.messageType)};
    toSend += message.body;
}

void LossyLink::ForceDisconnect(ErrorType, bool, int) {
    EndMatching();
    errors++;
}

bool LossyLink::Exchange(bool hasEnded) {
    frame++;
    const std::string packet = char(hasEnded) + std::exchange(toSend, {});
    (void)send(socket, packet.data(), packet.size(), MSG_NOSIGNAL);
    const std::string received = ReadPacket(socket);
    if (received.empty())
        return false;
    Receive(std::string_view(received).substr(1));
    std::vector<Datagram> due;
    std::erase_if(onTheWay, [&](const Datagram& datagram) {
        const bool isDue = datagram.frame <= frame;
        if (isDue)
            due.push_back(datagram);
        return isDue;
    });
    for (const Datagram& datagram : due)
        OnReceivedMessage(datagram.message);
    return !hasEnded || received.front() == 0;
}

void LossyLink::Receive(std::string_view bytes) {
    constexpr unsigned LOST = 30, DOUBLED = 10, LATEST = 40; // percent, percent, frames
    while (!bytes.empty()) {
        const auto size = std::size_t(static_cast<unsigned char>(bytes[0]));
        const PeerMessage message{{PeerMessageHeader::TargetClass(bytes[1]), std::uint8_t(bytes[2])},
                                  std::string(bytes.substr(3, size))};
        bytes.remove_prefix(3 + size);
        const unsigned fate = unsigned(random() % 100);
        const int copies = isSilent || fate < LOST ? 0 : fate < LOST + DOUBLED ? 2 : 1;
        for (int copy = 0; copy < copies; copy++)
            onTheWay.push_back({frame + int(random() % LATEST), message});
    }
}

std::string LossyLink::Compare(const std::string& own) const {
    (void)send(socket, own.data(), own.size(), MSG_NOSIGNAL);
    return ReadPacket(socket);
}
