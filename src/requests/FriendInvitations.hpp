#pragma once

#include "engine/core/SingletonComponent.hpp"

/// Friends who have invited the player to a battle. The server tells of them unasked, at any time.
class FriendInvitations : public SingletonComponent<FriendInvitations> {
public:
    struct Invitation {
        std::int64_t uid = 0;
        std::string token; // of the room
    };
    FIELDS()

    Callback changed;

    void Start() override;

    /// The newest last, one for each friend.
    const std::vector<Invitation>& List() const { return invitations; }
    /// Accepted, or refused.
    void Remove(std::int64_t uid);
    void Clear();

private:
    void Receive(Invitation invitation);

    std::vector<Invitation> invitations;
};
