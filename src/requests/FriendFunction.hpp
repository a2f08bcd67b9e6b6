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

    /// Who it is about. The player reads the name.
    struct Person {
        std::int64_t userId = 0;
        std::string name;
    };

    /// The other one still has to agree. Success isn't told: the screen shows it.
    static Routine RequestFriend(Person person, CallbackOf<bool> goNextCallback);
    static Routine DissolveFriend(Person person, CallbackOf<bool> goNextCallback);

    // What others have asked the player
    static Routine ApproveFriend(Person person, CallbackOf<bool> goNextCallback);
    static Routine RejectFriend(Person person, CallbackOf<bool> goNextCallback);
};
