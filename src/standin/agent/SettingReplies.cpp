#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/story/StoryMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Settings.hpp"

namespace StandIn {

using namespace Zephyk::Api;

void AddSettingReplies(Replies& replies) {
    replies.On([](Session& session, const GetVersionRequest&) {
        constexpr int MINOR = 10; // the bits below are the major version
        const World::Versions& versions = session.world.versions;
        GetVersionResponse reply;
        reply.masterCdnVersion = versions.tables;
        reply.assetVersion = versions.assets;
        reply.androidRomVersion = reply.iosRomVersion = versions.appMajor | versions.appMinor << MINOR;
        return reply;
    });
    replies.On([](Session& session, const GetLatestAttentionVersionRequest&) {
        const World::News& news = session.world.news;
        GetLatestAttentionVersionResponse reply;
        reply.gashaVersion = news.draws;
        reply.tradingVersion = news.trades;
        reply.shopItemVersion = reply.shopPackageVersion = news.shop;
        return reply;
    });
    replies.On([](Session& session, const GetStoryMaintenanceStatusRequest& request) {
        GetStoryMaintenanceStatusResponse reply;
        reply.status = session.world.closedStories.contains(request.storyType);
        return reply;
    });
    replies.On([](Session& session, const GetCustomMessageRequest& request) {
        const auto notice = session.world.notices.find(request.customMessageId);
        GetCustomMessageResponse reply;
        reply.message = notice == session.world.notices.end() ? "Closed for maintenance." : notice->second;
        return reply;
    });
    replies.On([](Session& session, const GetRefundMessageRequest& request) {
        const std::vector<std::string>& pages = session.world.lastNotice;
        if (request.page == 0 || request.page > pages.size())
            throw Refusal{StatusCode::ERROR_ILLEGAL_API_REQ_LIST_PAGE};
        GetRefundMessageResponse reply;
        reply.page = request.page;
        reply.lastPage = std::uint8_t(pages.size());
        reply.message = pages[request.page - 1U];
        return reply;
    });
    replies.On([](Player& player, const SetOptionsRequest& request) {
        player.Get<Settings>().options = request.userSetting;
        return SetOptionsResponse();
    });
    replies.On([](Player& player, const GetOptionsRequest&) {
        GetOptionsResponse reply;
        reply.userSetting = player.Get<Settings>().options;
        return reply;
    });
    replies.On([](Player& player, const SetValueRequest& request) {
        player.Get<Settings>().entries[request.keyname.Text()] = request.value.Text();
        return SetValueResponse();
    });
    replies.On([](Player& player, const GetValueRequest& request) {
        const auto& entries = player.Get<Settings>().entries;
        GetValueResponse reply;
        for (const String30& key : request.keys)
            if (const auto found = entries.find(key.Text()); found != entries.end())
                reply.entryList.push_back({found->first, found->second});
        return reply;
    });
}

}
