#include "support/client/LossyLink.hpp"

#include <sys/socket.h>

#include <algorithm>
#include <array>
#include <cstring>

namespace {

/// Empty when the other process has gone.
std::string ReadPacket(int socket) {
    static std::array<char, 1 << 17> buffer;
    const ssize_t size = recv(socket, buffer.data(), buffer.size(), 0);
    return {buffer.data(), std::size_t(std::max<ssize_t>(size, 0))};
}

}

void PeerPacket::Add(std::string& packet, const PeerMessage& message) {
    const auto size = std::uint32_t(message.body.size());
    packet.append(reinterpret_cast<const char*>(&size), sizeof size);
    packet += {char(message.header.targetClass), char(message.header.messageType)};
    packet += message.body;
}

PeerMessage PeerPacket::Take(std::string_view& packet) {
    std::uint32_t size = 0;
    std::memcpy(&size, packet.data(), sizeof size);
    packet.remove_prefix(sizeof size);
    PeerMessage message{{PeerMessageHeader::TargetClass(packet[0]), std::uint8_t(packet[1])},
                        std::string(packet.substr(2, size))};
    packet.remove_prefix(2 + size);
    return message;
}

void LossyLink::Open(int newSocket, unsigned seed, bool newIsSilent) {
    socket = newSocket;
    random.seed(seed);
    isSilent = newIsSilent;
}

void LossyLink::SendToPeer(const PeerMessage& message) {
    PeerPacket::Add(toSend, message);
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
        const PeerMessage message = PeerPacket::Take(bytes);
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
