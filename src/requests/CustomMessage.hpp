#pragma once

#include "engine/core/Routine.hpp"

#include <set>
#include <string>

/// Texts that the server writes in the player's language. The device keeps them.
struct CustomMessage {
    /// Fetches those that the device lacks, one after the other.
    static Routine Load(std::set<std::int32_t> ids);
    /// Empty before it was fetched.
    static std::string TextOf(std::int32_t id);
    /// They are fetched again, perhaps in another language.
    static void Forget();

    /// Tags such as <conv-date="2020/01/01 12:00"> hold Japan time, and become the player's own date or time.
    static std::string WithLocalDates(const std::string& text);
};
