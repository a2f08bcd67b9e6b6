#include "protocol/messages/social/ProfileMessages.hpp"

#include "protocol/messages/shop/HomeMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Logins.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/Story.hpp"

namespace StandIn {

using namespace Zephyk::Api;

namespace {

/// The last ones, with leading zeros.
std::string DigitsOf(std::int64_t number, std::size_t count) {
    const std::string digits = std::string(count, '0') + std::to_string(number);
    return digits.substr(digits.size() - count);
}

}

String10 PlayerId(std::int64_t uid) {
    return DigitsOf(uid, 10);
}

std::string FriendCode(std::int64_t uid) {
    return DigitsOf(uid, 8);
}

namespace {

NotificationStatus Badges(World& world, Player& player) {
    NotificationStatus badges;
    badges.rankingEventScoreReward = player.Get<RankingEvent>().HasScoreReward(player.Now());
    badges.rankingEventRankReward = HasRankReward(world, player);
    const Missions& missions = Missions::Of(player);
    badges.missionCount = static_cast<std::int16_t>(missions.RewardsWaiting(false));
    badges.rankingEventMission = missions.RewardsWaiting(true) > 0;
    badges.friendCount = static_cast<std::int16_t>(player.Get<Friends>().requests.size());
    player.Get<Presents>().Count(badges, player.Now());
    return badges;
}

/// For the home screen. It leads to the part of another screen that has this id.
EventBanner BannerTo(const char* screen, std::int64_t id, std::int64_t order, const char* picture) {
    constexpr std::uint8_t OPEN_SCREEN = 1;
    constexpr std::int16_t HOME = 1;
    return {.bannerId = std::int32_t(id),
            .actionType = OPEN_SCREEN,
            .actionInfo = screen,
            .actionDetail = std::to_string(id),
            .displayTarget = HOME,
            .displayOrder = std::int16_t(order),
            .bannerResource = picture + std::to_string(id)};
}

/// One for each event of the story that is open to everybody, and for each series of draws that soon ends.
std::vector<EventBanner> EventBanners(std::int64_t now) {
    std::vector<EventBanner> banners;
    for (const DesignRow& event : DesignTable("StoryGroup", "story_event"))
        if (event["event_type"] == 0 && event.Time("event_display_begin_date") <= now &&
            now <= event.Time("event_display_end_date"))
            banners.push_back(BannerTo("StoryTop", event["story_event_part_id"], event["display_priority"], "event_"));
    for (const DesignRow& series : DesignTable("GashaGroup", "gasha_series"))
        if (series["end_date_display_flag"] > 0 && series.IsOpen(now))
            banners.push_back(BannerTo("GachaTop", series["gasha_series_id"], series["display_order"], "draw_"));
    return banners;
}

GetNotificationStatusResponse GetBadges(World& world, Player& player, const GetNotificationStatusRequest&) {
    GetNotificationStatusResponse reply;
    reply.notificationStatus = Badges(world, player);
    return reply;
}

GetHomeInfoResponse GetHomeInfo(World& world, Player& player, const GetHomeInfoRequest&) {
    const Profile& profile = player.Get<Profile>();
    const Missions& missions = Missions::Of(player);
    GetHomeInfoResponse reply;
    reply.userStatus = {.playerId = PlayerId(player.Uid()),
                        .playerName = profile.name,
                        .sparkingPoint = missions.points,
                        .zlv = missions.Level(),
                        .assistPhraseId = profile.assistPhraseId,
                        .honorId = profile.honorId};
    reply.staminaInfo = player.Get<Stamina>().Info(player.Now());
    reply.notificationStatus = Badges(world, player);
    reply.stoneStatus = player.Get<Items>().stones;
    const RankingEventInfo event = RankingEvent::Of(player).Info(player.Now());
    reply.holdingEventIdList = EventBanners(player.Now());
    reply.homeRankingEventInfo = {event.rankingEventGroupId, event.status};
    return reply;
}

UpdateUserNameResponse Rename(Player& player, const UpdateUserNameRequest& request) {
    if (request.playerName.Text().find_first_not_of(' ') == std::string::npos)
        throw Refusal{StatusCode::ERROR_PLAYER_NAME_TOO_SHORT};
    player.Get<Profile>().name = request.playerName;
    return {};
}

bool Owns(Player& player, ItemCategory::Type category, std::int32_t id) {
    return std::ranges::count(player.Get<Items>().IdsOf(category), id) > 0;
}

SetAssistPhraseResponse ChoosePhrase(Player& player, const SetAssistPhraseRequest& request) {
    if (!Owns(player, ItemCategory::ASSIST_PHRASE, request.assistPhraseId))
        throw Refusal{StatusCode::ERROR_USER_ASSIST_PHRASE_NOTFOUND};
    player.Get<Profile>().assistPhraseId = request.assistPhraseId;
    return {};
}

SetHonorResponse ChooseTitle(Player& player, const SetHonorRequest& request) {
    if (!Owns(player, ItemCategory::HONOR, request.honorId))
        throw Refusal{StatusCode::ERROR_USER_HONOR_NOTFOUND};
    player.Get<Profile>().honorId = request.honorId;
    return {};
}

/// What the player has done so far.
GetPlayerStatusResponse PlayRecord(Player& player, const GetPlayerStatusRequest&) {
    const Rating& rating = player.Get<Rating>();
    const std::int64_t all = rating.history.empty() ? 0 : rating.history.front().userOnlineBattleId;
    const auto isClear = [](const auto& battle) { return battle.second.clearCountTotal > 0; };
    GetPlayerStatusResponse reply;
    reply.totalLoginCount = player.Get<Logins>().total;
    reply.totalClearStories = std::int16_t(std::ranges::count_if(player.Get<Story>().battles, isClear));
    reply.totalPlayCount = std::int32_t(all); // also against friends
    reply.rateBattlePlayCount = reply.totalPlayCount - rating.friendly;
    reply.totalWinCount = reply.rateBattleWinCount = rating.wins;
    reply.maxRatingPoint = rating.bestPoints;
    reply.maxBattleRank = Rating::RankOf(rating.bestPoints);
    reply.bestWinningStreakNum = rating.bestStreak;
    return reply;
}

}

void AddProfileReplies(Replies& replies) {
    replies.On(GetHomeInfo);
    replies.On(PlayRecord);
    replies.On(GetBadges);
    replies.On([](Player& player, const GetPersonalMessageRequest& request) {
        auto& unread = player.Get<Profile>().unreadMessages;
        unread.erase(request.checkMessageId);
        GetPersonalMessageResponse reply;
        reply.messageId = -1;
        if (!unread.empty()) {
            reply.messageId = unread.begin()->first;
            reply.messageText = unread.begin()->second;
            reply.receiveDate = player.Now();
            reply.otherMessageCount = static_cast<std::int16_t>(unread.size() - 1);
        }
        return reply;
    });
    replies.On(Rename);
    replies.On([](Player& player, const UpdateAvatarRequest& request) {
        player.Get<Profile>().avatar = request.avatarStatus;
        return UpdateAvatarResponse();
    });
    replies.On([](Player& player, const GetAvatarRequest&) {
        GetAvatarResponse reply;
        reply.avatarStatus = player.Get<Profile>().avatar;
        return reply;
    });
    replies.On([](Player& player, const SetAvatarBattleStyleRequest& request) {
        player.Get<Profile>().battleStyles[player.Get<Characters>().Find(request.characterId).characterId] =
            request.battleStyle;
        return SetAvatarBattleStyleResponse();
    });
    replies.On([](Player& player, const GetAvatarBattleStyleRequest& request) {
        GetAvatarBattleStyleResponse reply;
        const auto& styles = player.Get<Profile>().battleStyles;
        if (const auto chosen = styles.find(request.characterId); chosen != styles.end())
            reply.battleStyle = chosen->second;
        return reply;
    });
    replies.On(ChoosePhrase);
    replies.On(ChooseTitle);
}

}
