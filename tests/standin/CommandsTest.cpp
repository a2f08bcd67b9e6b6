#include "protocol/api/AgentMessages.hpp"
#include "protocol/api/AllMessages.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/StoneShop.hpp"
#include "standin/agent/Story.hpp"
#include "support/standin/BlockingClient.hpp"
#include "support/standin/Samples.hpp"

#include <gtest/gtest.h>

using namespace Quillet::Runtime;
using namespace StandIn;
using namespace Zephyk::Api;

namespace {

/// The publisher has taken all of it out of his tables since.
void HoldWhatNoTableKnows(Player& player) {
    constexpr std::int16_t GONE = 9'999;
    constexpr std::int64_t PIECE = 77;
    for (const auto& [category, table] : ItemCategory::Tables())
        if (category != ItemCategory::EQUIPMENT)
            player.Get<Items>().counts[{ItemCategory::Type(category), GONE}] = 1;
    player.Get<Equipment>().owned.push_back({.equipmentInsId = PIECE, .equipmentId = GONE});
    player.Get<Characters>().owned.push_back({.characterId = GONE});
    player.Get<Characters>().skills.push_back({.characterId = GONE});
    player.Get<StoneShop>().passes[GONE] = {.end = player.Now() + DAY};
    player.Get<Story>().battles[GONE] = {.storyMasterId = GONE};
    player.Get<Story>().trainings[GONE] = {.trainBattleId = GONE};
    Missions::Of(player).progress[GONE] = 1;
    player.Get<Parties>().Find(0).partyCharacters.front().characterId = GONE;
    for (PartyInfo& party : player.Get<Parties>().parties)
        party.partyCharacters.front().equipmentInsIds.front() = PIECE;
}

struct WholeReplies : testing::TestWithParam<void (*)(Player&)> {};
INSTANTIATE_TEST_SUITE_P(For, WholeReplies, testing::Values([](Player&) {}, HoldWhatNoTableKnows));

TEST_P(WholeReplies, ComeToAllCommands) {
    // About battles, a present, a training, a class, friends, a room, a season, an event, a pass, a second party and an
    // outside account that a new player doesn't have.
    const std::set<std::uint16_t> refused{GetResultStoryBattleRequest::CmdId,
                                          ReceivePresentBoxRequest::CmdId,
                                          RecoverStoryBattleRequest::CmdId,
                                          GetRatingBattleInfoRequest::CmdId,
                                          PlayRatingBattleRequest::CmdId,
                                          PlayFriendBattleRequest::CmdId,
                                          GetResultRatingBattleRequest::CmdId,
                                          GetResultFriendBattleRequest::CmdId,
                                          RecoverOnlineStaminaRequest::CmdId,
                                          UnlockBoostBoardRequest::CmdId,
                                          AlertUserRequest::CmdId,
                                          SearchUserRequest::CmdId,
                                          SendFriendRequestRequest::CmdId,
                                          ApproveFriendRequestRequest::CmdId,
                                          RejectFriendRequestRequest::CmdId,
                                          DissolveFriendRequest::CmdId,
                                          RequestFriendMatchRequest::CmdId,
                                          AcceptFriendMatchRequest::CmdId,
                                          DenyFriendMatchRequest::CmdId,
                                          DeliverFriendMatchTokenRequest::CmdId,
                                          SendPeerInfoRequest::CmdId,
                                          GetOldRankingRequest::CmdId,
                                          GetPlayerRankingRequest::CmdId,
                                          GetPrevPlayerRankingRequest::CmdId,
                                          GetRankingEventRankingRewardRequest::CmdId,
                                          RegisterSnsIdRequest::CmdId,
                                          RegisterGameCenterIdRequest::CmdId,
                                          RegisterHvrIdRequest::CmdId,
                                          GetVipRewardInfoRequest::CmdId,
                                          GiveVipRewardRequest::CmdId};
    const std::uint16_t waitsForOpponent = RequestRankMatchRequest::CmdId;
    StandInServers servers;
    BlockingClient client = Enter(servers);
    {
        const auto lock = servers.world.Lock();
        while (RankingEvent::MondayOf(GameDay(servers.world.Now())) != GameDay(servers.world.Now()))
            servers.world.clockAhead += std::chrono::hours(24);                   // then there is a training to open
        servers.world.GetPlayer(1).Get<Stamina>().Spend(10, servers.world.Now()); // else there is none to recover
        Items& items = servers.world.GetPlayer(1).Get<Items>();
        items.stones.freeStone = 1000;
        items.zeny = 100'000;
        for (const std::int32_t bell : {1, 2})
            items.counts[{ItemCategory::EXCHANGE, bell}] = 1000;
        for (std::int32_t material = 1; material <= 50; material++)
            items.counts[{ItemCategory::GENERIC_MATERIAL, material}] = 1000;
        GetParam()(servers.world.GetPlayer(1));
    }
    ProtocolDecoder decoder(AgentMessages());
    for (const auto& [id, command] : AgentMessages().Commands()) {
        if (!command.readRequest || !command.readResponse || id == HelloRequest::CmdId || id == waitsForOpponent)
            continue;
        SCOPED_TRACE(id);
        client.Send(SampleOf(id));
        ByteStringReader reader(client.Receive().value());
        const std::optional<AnyMessage> reply = decoder.DecodeResponse(reader);
        ASSERT_TRUE(reply);
        EXPECT_EQ(reply->CmdId(), id);
        EXPECT_EQ(reader.Length(), 0u);
        const std::string text = reply->ToLogText();
        EXPECT_EQ(text.find("\"resultStatus\":0") == std::string::npos, refused.contains(id)) << text;
        if (refused.contains(id))
            continue;
        for (const char* missing : {"\"serverTime\":0", "\"lastPage\":0", "\"totalPage\":0"})
            EXPECT_EQ(text.find(missing), std::string::npos) << text;
    }
}

TEST(Commands, CarryAWholeBodyWhenTheyFail) {
    StandInServers servers;
    BlockingClient client = Enter(servers);
    ProtocolDecoder decoder(AgentMessages());
    for (const auto& [id, command] : AgentMessages().Commands()) {
        if (!command.readRequest || !command.readResponse)
            continue;
        SCOPED_TRACE(id);
        servers.agent.SetOrder(id, {.status = 30'000});
        client.Send(SampleOf(id));
        ByteStringReader reader(client.Receive().value());
        const std::optional<AnyMessage> reply = decoder.DecodeResponse(reader);
        ASSERT_TRUE(reply);
        EXPECT_EQ(reader.Length(), 0u);
        EXPECT_NE(reply->ToLogText().find("\"resultStatus\":30000"), std::string::npos) << reply->ToLogText();
    }
}

}
