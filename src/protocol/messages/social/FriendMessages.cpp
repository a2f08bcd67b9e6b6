/*
 * Adds the friend, friend request and badge messages to a table.
 */
#include "protocol/messages/social/FriendMessages.hpp"

void Zephyk::Api::AddFriendMessages(MessageTable& table) {
    table.Add(FriendMessages());
}
