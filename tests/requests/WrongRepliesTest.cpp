#include "support/standin/WrongReplies.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/Online.hpp"
#include "engine/device/Device.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "protocol/api/AllMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/standin/Samples.hpp"

#include <gtest/gtest.h>

namespace {

using namespace Quillet::Runtime;
using namespace Zephyk::Api;

class WrongRepliesTest : public testing::Test {
protected:
    WrongRepliesTest() {
        game.GetApplication().GetDevice().dataFolder = folder.Path();
        {
            const auto lock = game.world.servers.world.Lock();
            Grow(game.world.servers.world.GetPlayer(StandInWorld::UID));
        }
        game.GoTo("Home");
    }

    /// All other commands get their reply in a moment.
    static bool WaitsForOthers(std::uint16_t command) {
        return command == RequestMatchingRequest::CmdId || command == RequestRankMatchRequest::CmdId ||
               command == RequestFriendMatchRequest::CmdId;
    }
    static ICommand Ask(const AnyMessage& request) {
        return StartRequest({.request = request,
                             .key = request.Type(),
                             .replyId = request.CmdId(),
                             .flags = {.DisplayLoadingIcon = false},
                             .onSucceeded = [](const AnyMessage&) {},
                             .onFailure = [](const AnyMessage&) { return AfterRefusal::GoOn; },
                             .serverTime = [](const AnyMessage&) -> std::int64_t { return 0; }});
    }
    /// What the game has logged since the last call, but for the ids that it doesn't know.
    std::vector<std::string> Faults() {
        std::vector<std::string> faults(game.Log().begin() + std::ptrdiff_t(read), game.Log().end());
        read = game.Log().size();
        std::erase_if(
            faults, [](const std::string& line) { return line.starts_with("item") || line.starts_with("UserUnit: "); });
        return faults;
    }

    TemporaryFolder folder;
    SmallGame game;

private:
    std::size_t read = 0; // of the log
};

TEST_F(WrongRepliesTest, CostNothingButThemselves) {
    for (unsigned seed = 0; seed < 5; seed++)
        for (const auto& [id, command] : AgentMessages().Commands()) {
            if (!command.readRequest || !command.readResponse || id == HelloRequest::CmdId || WaitsForOthers(id))
                continue;
            SCOPED_TRACE("command " + std::to_string(id) + ", seed " + std::to_string(seed));
            ByteStringReader reader(SampleOf(id));
            reader.ReadLE<std::uint16_t>();
            game.world.servers.agent.SetOrder(id, {.change = WrongReplies(seed)});
            const ICommand asked = Ask(command.readRequest(reader));
            ASSERT_TRUE(game.RunUntil([&] { return !asked->KeepWaiting(); }));
            EXPECT_EQ(Faults(), std::vector<std::string>{});
        }
}

}
