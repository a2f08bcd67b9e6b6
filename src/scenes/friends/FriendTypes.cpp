#include "scenes/friends/FriendTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/friends/FriendBattleInvitation.hpp"
#include "scenes/friends/FriendBattleLobby.hpp"
#include "scenes/friends/FriendBattleTop.hpp"
#include "scenes/friends/FriendList.hpp"
#include "scenes/friends/FriendStageSelectDialog.hpp"
#include "scenes/friends/OnlinePlayerBattleStatus.hpp"

void AddFriendTypes(TypeTable& types) {
    types.Add<FriendBattleInvitation, FriendBattleLobby, FriendBattleTop, FriendInviteListItem, FriendList,
              FriendListItem, FriendStageItem, FriendStageSelectDialog, OnlinePlayerBattleStatus>();
}
