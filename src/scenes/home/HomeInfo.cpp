#include "scenes/home/HomeInfo.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"

namespace {

void Take(const Zephyk::Api::GetHomeInfoResponse& reply) {
    UserData& player = *UserDataRoot::Instance()->userData;
    MissionManager& missions = *MissionManager::Instance();
    missions.UpdateTotalUserExp(reply.userStatus.sparkingPoint, reply.userStatus.zlv);
    missions.isMissionCompleteCheckDirty = true;
    GeneralRoot::Instance()->UIHeader()->SetUserLvText(missions.UserLevel());
    player.common.UpdateCommon(reply.userStatus);
    player.common.stamina.UpdateStamina(reply.staminaInfo);
    player.notification.UpdateData(reply.notificationStatus, reply.holdingEventIdList);
    player.item.UpdateStoneStatus(reply.stoneStatus);
    player.rankEventData.groupId = reply.homeRankingEventInfo.rankingEventGroupId;
    player.rankEventData.status = reply.homeRankingEventInfo.status;
}

}

Routine UpdateHomeInfo() {
    co_yield ClientRequest::GetHomeInfo(Free(Take));
}
