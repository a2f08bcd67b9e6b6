#include "scenes/home/HomeInfo.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "shell/platform/QvLocalPush.hpp"

namespace {

void Take(const Zephyk::Api::GetHomeInfoResponse& reply) {
    UserData& player = Player();
    MissionManager::Instance()->isMissionCompleteCheckDirty = true;
    player.common.UpdateCommon(reply.userStatus);
    player.common.stamina.UpdateStamina(reply.staminaInfo);
    QvLocalPush::Instance()->RegisterFullStamina(); // also in another language than before
    player.notification.UpdateData(reply.notificationStatus, reply.holdingEventIdList);
    player.item.UpdateStoneStatus(reply.stoneStatus);
    player.rankEventData.groupId = reply.homeRankingEventInfo.rankingEventGroupId;
    player.rankEventData.status = reply.homeRankingEventInfo.status;
}

}

Routine UpdateHomeInfo() {
    co_yield ClientRequest::GetHomeInfo(Free(Take));
}
