#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/story/StoryMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Match.hpp"
#include "standin/agent/Settings.hpp"

namespace StandIn {

using namespace Zephyk::Api;

namespace {

/// What players read once the game has ended, in pieces that fit a reply.
const std::vector<std::string>& LastNotice(std::int32_t language) {
    static const std::vector<std::vector<std::string>> LANGUAGES{
        {"<h1>ゲームは終了しました</h1><p>長いあいだ、ありがとうございました。</p>",
         "<h1>払い戻し</h1><p>購入して使わずに残ったしずくは、3月末まで払い戻しを受け付けます。</p>"},
        {"<h1>The game has ended</h1><p>Thank you for all the years with us.</p>",
         "<h1>Refunds</h1><p>Dewdrops that you have paid for and not used are refunded until the end of March.</p>"},
        {"<h1>Le jeu a pris fin</h1><p>Merci pour toutes ces années avec nous.</p>",
         "<h1>Remboursements</h1><p>Les Gouttes de rosée payées et non utilisées sont remboursées jusqu’à fin "
         "mars.</p>"},
        {"<h1>遊戲已結束營運</h1><p>感謝你多年來的陪伴。</p>",
         "<h1>退款</h1><p>已付費但尚未使用的露珠，可在3月底前退款。</p>"},
        {"<h1>O jogo chegou ao fim</h1><p>Agradecemos por todos estes anos com você.</p>",
         "<h1>Reembolsos</h1><p>As Gotas de orvalho pagas e não usadas são reembolsadas até o fim de março.</p>"},
        {"<h1>El juego ha terminado</h1><p>Gracias por todos estos años con nosotros.</p>",
         "<h1>Reembolsos</h1><p>Las Gotas de rocío pagadas y sin usar se reembolsan hasta finales de marzo.</p>"}};
    constexpr std::size_t ENGLISH = 1;
    const auto index = std::size_t(language);
    return LANGUAGES[index < LANGUAGES.size() ? index : ENGLISH];
}

}

void AddSettingReplies(Replies& replies) {
    replies.On([](Session& session, const GetVersionRequest&) {
        constexpr int MINOR = 10; // the bits below are the major version
        const World::Versions& versions = session.world.versions;
        if (session.player)
            session.player->Get<Match>().tables = versions.tables;
        GetVersionResponse reply;
        reply.masterCdnVersion = versions.tables;
        reply.assetVersion = versions.assets;
        reply.androidRomVersion = reply.iosRomVersion = versions.appMajor | versions.appMinor << MINOR;
        return reply;
    });
    replies.On([](Session& session, const GetStoryMaintenanceStatusRequest& request) {
        GetStoryMaintenanceStatusResponse reply;
        reply.status = session.world.closedStories.contains(StoryType(request.storyType));
        return reply;
    });
    replies.On([](Session& session, const GetCustomMessageRequest& request) {
        const auto notice = session.world.notices.find(request.customMessageId);
        GetCustomMessageResponse reply;
        reply.message = notice == session.world.notices.end() ? "Closed for maintenance." : notice->second;
        return reply;
    });
    replies.On([](Session&, const GetRefundMessageRequest& request) {
        const std::vector<std::string>& pages = LastNotice(request.langId);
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
