#include "scenes/friends/FriendTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/friends/FriendList.hpp"
#include "scenes/friends/OnlinePlayerBattleStatus.hpp"

void AddFriendTypes(TypeTable& types) {
    types.Add<FriendList>("FriendList");
    types.Add<FriendListItem>("FriendListItem");
    types.Add<OnlinePlayerBattleStatus>("OnlinePlayerBattleStatus");
}
