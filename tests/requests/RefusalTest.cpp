#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/online/RankingMessages.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/shop/ShopMessages.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "protocol/messages/story/StoryMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

using namespace Zephyk::Api;

/// An operation of any signature, and a caller who decides what becomes of its refusal.
struct Operation {
    std::uint16_t command;
    std::function<ICommand(std::function<bool()> decide)> ask;
};

template <class Reply>
OnFailure<Reply> Refused(std::function<bool()> decide) {
    return Free([decide](const Reply&) { return TellPlayerIf(decide()); });
}

template <class Request, class Reply, RequestFlags FLAGS>
Operation Of(const ApiCall<Request, Reply, FLAGS>& call) {
    return {Request::CmdId, [call](const std::function<bool()>& decide) {
                if constexpr (WithoutFields<Request>)
                    return call({}, Refused<Reply>(decide));
                else
                    return call({}, {}, Refused<Reply>(decide));
            }};
}

class RefusalTest : public testing::Test {
protected:
    RefusalTest() {
        game.GoTo("Home");
        Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll; // has a home
    }

    using Client = ClientRequest;

    /// Refuses the operation once. The caller says whether the player must still be told.
    void Refuse(const Operation& operation, std::int16_t status, bool mustTell) {
        timesAsked = 0;
        game.world.servers.agent.SetOrder(operation.command, {.status = status});
        command = operation.ask([this, mustTell] {
            timesAsked++;
            return mustTell;
        });
    }
    void ExpectNothingMore() {
        ASSERT_TRUE(game.RunUntil([this] { return !command->KeepWaiting(); }));
        game.RunSeconds(0.5);
        EXPECT_FALSE(PiledScene());
        EXPECT_EQ(CurrentSceneTag(), "Home");
    }
    /// Which then leads home.
    void ExpectNotice(std::int16_t status) {
        game.ErrorDialog();
        EXPECT_TRUE(game.ShowsPart("Closed for " + std::to_string(status)));
        Finger(game).Tap(TestGame::TopDialog().buttonCenter->GetGameObject());
        game.RunSeconds(2);
        EXPECT_EQ(CurrentSceneTag(), "Home");
        EXPECT_TRUE(game.RunUntil([] { return Client::Instance()->IsIdle(); }));
    }

    SmallGame game;
    ICommand command;
    int timesAsked = 0;
};

const Operation DRAWS{GetGashaInfoRequest::CmdId, [](const auto& decide) {
                          return ClientRequest::GetGashaInfo({}, Refused<GetGashaInfoResponse>(decide));
                      }};
const Operation DRAW{ExecuteGashaRequest::CmdId, [](const auto& decide) {
                         return ClientRequest::ExecuteGasha({}, {}, Refused<ExecuteGashaResponse>(decide));
                     }};
const Operation STORY{PlayStoryBattleRequest::CmdId, [](const auto& decide) {
                          return ClientRequest::PlayStoryBattle({}, false, -1, {},
                                                                Refused<PlayStoryBattleResponse>(decide));
                      }};
const Operation RATING{RatingTopInfoRequest::CmdId, [](const auto& decide) {
                           return ClientRequest::RatingTopInfo(false, {}, Refused<RatingTopInfoResponse>(decide));
                       }};
const Operation FRIENDLY{PlayFriendBattleRequest::CmdId, [](const auto& decide) {
                             return ClientRequest::PlayFriendBattle({}, {}, {},
                                                                    Refused<PlayFriendBattleResponse>(decide));
                         }};

TEST_F(RefusalTest, ClosedPartsOfTheGameSaySoAndAreLeft) {
    struct Part {
        std::vector<std::int16_t> statuses;
        bool isCallerAsked; // before the player hears of it
        std::vector<Operation> operations;
    };
    const std::vector<Part> parts{
        {{30002}, true, {Of(Client::GetShopItemList)}},
        {{30008},
         true,
         {Of(Client::GetTradingGroupList), Of(Client::GetTradingItemList), Of(Client::TradeItem),
          Of(Client::ReshuffleTradingItemList)}},
        {{30004}, false, {DRAWS, DRAW}},
        {{30005, 30006, 30007, 30009}, false, {STORY}},
        {{30005}, false, {Of(Client::GetResultStoryBattle)}},
        {{30003},
         false,
         {RATING, Of(Client::GetRatingBattleInfo), Of(Client::PlayRatingBattle), Of(Client::GetResultRatingBattle),
          Of(Client::GetFriendBattleInfo), Of(Client::GetTopRanking), Of(Client::GetPlayerRanking),
          Of(Client::GetPrevTopRanking), Of(Client::GetPrevPlayerRanking), Of(Client::GetOldRanking),
          Of(Client::GetPrevSeasonReward)}}};
    for (const Part& part : parts)
        for (const std::int16_t status : part.statuses) {
            {
                const auto lock = game.world.servers.world.Lock();
                game.world.servers.world.notices[status] = "Closed for " + std::to_string(status);
            }
            for (const Operation& operation : part.operations) {
                SCOPED_TRACE(std::to_string(operation.command) + " with " + std::to_string(status));
                Refuse(operation, status, true);
                ExpectNotice(status);
                EXPECT_EQ(timesAsked, part.isCallerAsked);
                if (!part.isCallerAsked)
                    continue;
                Refuse(operation, status, false);
                ExpectNothingMore();
                EXPECT_EQ(timesAsked, 1);
            }
        }
    {
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.notices[30004] = "";
    }
    Refuse(DRAWS, 30004, true);
    game.ErrorDialog();
    EXPECT_TRUE(game.ShowsPart("CR030004")) << "the server says nothing of it";
}

TEST_F(RefusalTest, ElsewhereAClosedPartIsARefusalLikeAnyOther) {
    const std::vector<std::pair<std::int16_t, std::vector<Operation>>> cases{
        {30003,
         {FRIENDLY, Of(Client::GetResultFriendBattle), Of(Client::GetPlayerBattleStatus),
          Of(Client::GetOnlineBattleHistory), Of(Client::AlertUser), Of(Client::RecoverOnlineStamina)}},
        {30008, {STORY, Of(Client::TradeMedalItem)}},
        {30005, {Of(Client::GetStoryModeStatus), Of(Client::GetStoryMaintenanceStatus)}},
        {30009, {Of(Client::GetRankEventInfo), Of(Client::GetRankingEventTopRanking)}},
        {30002, {Of(Client::GetBalance), Of(Client::PurchasePackageProduct)}}};
    for (const auto& [status, operations] : cases)
        for (const Operation& operation : operations) {
            SCOPED_TRACE(operation.command);
            Refuse(operation, status, false);
            ExpectNothingMore();
            EXPECT_EQ(timesAsked, 1);
        }
}

/// Whatever the reason is: asked again, the server would refuse it again.
TEST_F(RefusalTest, ARefusedDrawIsToldAndReported) {
    for (const std::int16_t reason : {18002, 18006, 18007, 18011}) {
        game.world.servers.agent.SetOrder(ExecuteGashaRequest::CmdId, {.status = reason});
        std::int16_t status = 0;
        SceneRoot::Instance()->StartCoroutine(ClientRequest::ExecuteGasha(
            1,
            Free([&status](bool isOk, const ExecuteGashaResponse& reply) { status = isOk ? 0 : reply.resultStatus; })));
        ASSERT_TRUE(game.RunUntil([] {
            const Ref<SceneBase> top = PiledScene();
            return top && top->SceneTag() == CommonDialog::TAG && top->MayClose();
        }));
        EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("GSH_0702")));
        EXPECT_EQ(status, 0) << "only then";
        game.PressBackKey();
        EXPECT_EQ(status, reason);
    }
}

}
