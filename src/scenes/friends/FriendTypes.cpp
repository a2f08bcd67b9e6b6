#include "scenes/friends/FriendTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/friends/FriendBattleInvitation.hpp"
#include "scenes/friends/FriendBattleLobby.hpp"
#include "scenes/friends/FriendBattleTop.hpp"
#include "scenes/friends/FriendList.hpp"
#include "scenes/friends/FriendStageSelectDialog.hpp"
#include "scenes/friends/OnlinePlayerBattleStatus.hpp"

void AddFriendTypes(TypeTable& types) {
    types.Add<FriendBattleInvitation>("FriendBattleInvitation");
    types.Add<FriendBattleLobby>("FriendBattleLobby");
    types.Add<FriendBattleTop>("FriendBattleTop");
    types.Add<FriendInviteListItem>("FriendInviteListItem");
    types.Add<FriendList>("FriendList");
    types.Add<FriendListItem>("FriendListItem");
    types.Add<FriendStageItem>("FriendStageItem");
    types.Add<FriendStageSelectDialog>("FriendStageSelectDialog");
    types.Add<OnlinePlayerBattleStatus>("OnlinePlayerBattleStatus");
}
