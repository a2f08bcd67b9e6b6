#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"

/// How players become friends, and how that ends. Each way asks the player first, then the server, and explains a
/// refusal. It runs on the screen that asked; `goNextCallback` hears whether anything has changed.
struct FriendFunction {
    /// Friends and received requests share these places.
    static std::int32_t GetFriendMax();
    /// Empty for who is no friend, or only since a moment ago.
    static std::string GetName(std::int64_t userId);

    /// The other one still has to agree. Success isn't told: the screen shows it.
    static Routine RequestFriend(std::int64_t userId, CallbackOf<bool> goNextCallback);
    static Routine DissolveFriend(std::int64_t userId, CallbackOf<bool> goNextCallback);

    // What others have asked the player
    static Routine ApproveFriend(std::int64_t userId, CallbackOf<bool> goNextCallback);
    static Routine RejectFriend(std::int64_t userId, CallbackOf<bool> goNextCallback);
};
