#pragma once

#include "battle/peer/PeerWire.hpp"
#include "engine/records/Cipher.hpp"
#include "engine/records/Digest.hpp"

// Two players choose at the same time. Whoever knew the other one's choice while he still makes his own would always
// have the better answer: so each client first tells a seal of it, and the rest once the other one is bound by a seal,
// too.

/// So that nobody finds what is sealed by trying all.
inline std::string NewSalt() {
    return RandomBytes(16);
}

template <class Message>
std::string SealOf(Message message) {
    message.seal.clear();
    return Sha256Text(PeerWire::Write(message));
}
