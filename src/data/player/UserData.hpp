#pragma once

#include "data/player/Account.hpp"
#include "data/player/CharacterBonusData.hpp"
#include "data/player/Events.hpp"
#include "data/player/Online.hpp"
#include "data/player/OwnItemInfo.hpp"
#include "data/player/Party.hpp"
#include "data/player/Story.hpp"
#include "data/player/Tutorial.hpp"
#include "data/player/UserUnit.hpp"
#include "engine/core/Component.hpp"

/// The player's state as the server reports it, one record for each concern. Whoever gets a reply stores it here.
class UserData : public Component {
public:
    Mirror::OwnItemInfo item;
    Mirror::NotificationData notification;
    Mirror::LoginData login;
    Mirror::VersionData version;
    Mirror::MaintenanceData maintenance;
    Mirror::ExchangeData exchange;
    Mirror::CharacterBonusData characterBonus;
    Mirror::InformationData information;
    Mirror::Common common;
    Mirror::UserUnit unit;
    Mirror::History history;
    Mirror::Party party;
    Mirror::LatestAttentionVersionData latestAttentionVersion;
    Mirror::Friend friends;
    Mirror::Online onlineData;
    Mirror::RankEvent rankEventData;
    Mirror::RankEventItemCollect collectData;
    Mirror::Story storyData;
    Mirror::Tutorial tutorialData;
    Mirror::TutorialResultLoseData resultLoseData;

    /// The server's time of the last reply to each command.
    const std::map<std::int32_t, std::int64_t>& ApiRequestList() const { return apiRequestList; }
    void UpdateApiRequest(std::int32_t cmdId, std::int64_t timeStamp) { apiRequestList[cmdId] = timeStamp; }
    void RemoveApiRequest(std::int32_t cmdId) { apiRequestList.erase(cmdId); }
    /// The command is due again: there was no reply yet, the hour of the day has changed since, or a day has passed.
    bool isUpdateRequestTime(std::int32_t cmdId) const;

private:
    std::map<std::int32_t, std::int64_t> apiRequestList;
};
