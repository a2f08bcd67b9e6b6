#include "scenes/friends/FriendTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/friends/FriendList.hpp"

void AddFriendTypes(TypeTable& types) {
    types.Add<FriendList>("FriendList");
    types.Add<FriendListItem>("FriendListItem");
}
