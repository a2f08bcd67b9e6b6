#pragma once

#include "protocol/runtime/ByteString.hpp"

#include <chrono>
#include <cstdint>
#include <functional>

namespace StandIn {

/// What a test wants to happen to the next replies to a command. The command itself is carried out all the same, unless
/// a status refuses it: a reply that gets lost leaves its effect behind.
struct Order {
    enum class Reply {
        Whole,
        None,
        Half,    // the rest never comes
        Damaged, // fails its checksum
        Nonsense // in sound frames, but no message
    };

    std::int16_t status = 0;            // other than 0: refuses the command with it
    std::chrono::milliseconds delay{0}; // also of what is sent after it
    Reply reply = Reply::Whole;
    /// What a whole one becomes, if anything else.
    std::function<Quillet::Runtime::ByteString(const Quillet::Runtime::ByteString& reply)> change{};
    bool drop = false; // closes the connection afterwards
    int times = 1;
};

}
